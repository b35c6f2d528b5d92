/*
 * Lists a person's content page by page and puts a separator where scheduled content begins and
 * where it gives way to the rest. Without a person it serves as the user's own tab, with a heading
 * and the add button; with one, both are left out. The person's hash goes through the scroller's
 * filter to HomeListsService, which returns each entry with an isFuture flag. The separators
 * compare that flag between neighbours, so they rely on the order in which the service puts the
 * entries.
 */
import { Component, computed, inject, input } from '@angular/core';
import { SlDateSeparatorComponent } from '#ui/date-separator/sl-date-separator-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlPagedScrollerComponent } from '#ui/list/sl-paged-scroller-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { injectContentList } from '#app/community/content/inject-content-list.ts';
import { SlPageHeadingComponent } from '#app/community/content/components/sl-page-heading-component.ts';
import { SlContentFeedItemComponent } from '#app/community/content-cards/components/sl-content-feed-item-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { HomeConstants } from './home-constants.ts';
import { HomeListsService } from './home-lists-service.ts';
import { SlHomeActionButtonComponent } from './sl-home-action-button-component.ts';

/**
 * The content of one person. Scheduled content stands under "Upcoming", and the rest under
 * "History".
 */
@Component({
  selector: 'sl-home-content',
  imports: [
    SlContentFeedItemComponent,
    SlDateSeparatorComponent,
    SlEmptyStateComponent,
    SlHomeActionButtonComponent,
    SlPageHeadingComponent,
    SlPagedScrollerComponent,
    SlStreamItemDirective,
  ],
  template: `
    @if (!person()) {
      <sl-home-action-button />
    }
    <div class="column">
      @if (!person()) {
        <sl-page-heading icon="person" [heading]="messages.MY_CONTENT" />
      }
      <sl-paged-scroller [dataSource]="list" [filter]="{ personHash: person()?.hash ?? '' }">
        <ng-template let-item let-index="itemIndex" [slStreamItem]="list">
          <sl-date-separator streamName="profileContent" [text]="separatorAt(index)" />
          <sl-content-feed-item display="miniCard" [content]="item.feedItemView" />
        </ng-template>
        <sl-empty-state [title]="emptyText()" />
      </sl-paged-scroller>
    </div>
  `,
  styleUrl: './home-page.css',
  styles: 'sl-paged-scroller { --feed-item-margin-vert: 0.25rem; }',
})
export class SlHomeContentComponent {
  private readonly authInfo = inject(AuthInfoService);

  /** Defaults to the user. */
  readonly person = input<{ readonly hash: string; readonly displayName: string }>();

  protected readonly messages = HomeConstants;
  /**
   * The empty hash stands for the user, here as well as in the filter that the template sets when
   * no person is given.
   */
  protected readonly list = injectContentList({
    streamName: 'ProfileContent',
    filter: { personHash: '' },
    fetch: inject(HomeListsService).getProfileContent,
  });
  /**
   * A person can be given and still be the user, so the hashes are compared as well. Only someone
   * else's empty list mentions a name.
   */
  protected readonly emptyText = computed(() => {
    const person = this.person();
    return person && person.hash !== this.authInfo.authPersonHash()
      ? HomeConstants.CONTENT_EMPTY(person.displayName)
      : HomeConstants.OWN_CONTENT_EMPTY;
  });

  /**
   * Returns a text where the flag differs from the entry before, and an empty string elsewhere.
   * With the flags true, true, false, index 0 gives "Upcoming", index 1 nothing and index 2
   * "History". If nothing is scheduled, index 0 gives "History".
   */
  protected separatorAt(index: number): string {
    const [previous, current] = [index - 1, index].map(at => this.list.entries()[at]?.item);
    // At index 0 the previous entry is undefined, which equals neither true nor false, so the
    // first entry gets a separator. An index without an entry gets none.
    if (!current || previous?.isFuture === current.isFuture) return '';
    return current.isFuture ? HomeConstants.UPCOMING : HomeConstants.HISTORY;
  }
}
