/*
 * Lists the people who like a content, in a small overlay. The stream scroller loads them through
 * the shared client, filtered by the context hash, and shows the empty state if nobody is found.
 * Separately, the cache supplies the content's title for the subtitle, the back button and the
 * empty state, so the list doesn't wait for it. Leaving returns to the content, or to the
 * challenge if one was given.
 */
import { Component, computed, inject, input, resource } from '@angular/core';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPersonListElement } from '#ui/person/sl-person-list-element.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { LikesListService } from './likes-list-service.ts';

/** The people who like a content. */
@Component({
  selector: 'sl-likes-people',
  imports: [
    SlEmptyStateComponent,
    SlOverlayPrimaryComponent,
    SlPersonListElement,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="messages.LIKES"
      [overlaySubtitle]="title()"
      [backText]="title() || messages.BACK"
      (back)="leave()"
    >
      <sl-stream-scroller
        rpcStream="streamLikesPeople"
        rpcControl="streamLikesPeopleControl"
        [service]="client"
        [filter]="{ contextHash: hash() }"
      >
        <ng-template let-person [slStreamItem]="client.streamLikesPeople">
          <sl-person-list-element [person]="person" />
        </ng-template>
        <sl-empty-state sl-stream-empty [title]="messages.NOBODY_LIKED(title())" />
      </sl-stream-scroller>
    </sl-overlay-primary>
  `,
})
export default class LikesPeopleComponent {
  private readonly cache = inject(ContentDataCacheService);
  /**
   * The template needs the client itself, both as the scroller's service and to give the list
   * items their type.
   */
  protected readonly client = inject(LikesListService).client;
  private readonly viewState = inject(ContentViewStateService);

  /** The context hash. Set by the route. */
  readonly hash = input.required<string>();
  /** The context hash of the challenge, if the content is a response. Set by the route. */
  readonly challenge = input<string>();

  protected readonly messages = ContentCardsMessages;
  private readonly content = resource({
    params: this.hash,
    loader: ({ params: contextHash }) => this.cache.getData({ contextHash }),
  });
  /** The list works without the title, so a failure isn't shown. */
  protected readonly title = computed(() => {
    // `hasValue()` has to come first, because reading the value of a failed resource throws. While
    // loading and after a failure, the title is an empty text.
    const view = this.content.hasValue() ? this.content.value()?.view.value : undefined;
    // Not every kind of view has a title, hence the check with `in`. Markup is removed because the
    // title is used as plain text in labels.
    return view && 'title' in view ? stripHtml(view.title) : '';
  });

  protected leave(): void {
    const [hash, challenge] = [this.hash(), this.challenge()];
    // For a response, the way back leads to its challenge. With the hash "r1" and the challenge
    // "c1", "r1" is stored in the state of "c1" before "c1" is opened, so the state is ready when
    // that view appears.
    if (challenge) this.viewState.setStateValue(challenge, 'responseContextHash', hash);
    void this.viewState.returnToContent(challenge ?? hash);
  }
}
