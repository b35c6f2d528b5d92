/*
 * Lists everyone on a birthday card in a small overlay. The route sets `hash`, the resource loads
 * the content for it through the cache, and the template shows the people or the notice that the
 * content is unavailable. The back button returns to the content with the same hash.
 */
import { Component, inject, input, resource } from '@angular/core';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlPersonListElement } from '#ui/person/sl-person-list-element.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlContentUnavailableComponent } from '../view/sl-content-unavailable-component.ts';

/** All people of a birthday card. The card itself shows only the first six. */
@Component({
  selector: 'sl-birthday-people',
  imports: [
    SlContentUnavailableComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPersonListElement,
  ],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="messages.BIRTHDAYS"
      [backText]="messages.BACK"
      (back)="viewState.returnToContent(hash())"
    >
      <sl-load-status [source]="people" [failed]="messages.BIRTHDAYS_FAILED" />
      @if (people.hasValue()) {
        @if (people.value(); as people) {
          <p>{{ messages.CELEBRATING(people.length) }}</p>
          @for (person of people; track person.personHash) {
            <sl-person-list-element [person]="person" />
          }
        } @else {
          <sl-content-unavailable />
        }
      }
    </sl-overlay-primary>
  `,
  styles: `
    p {
      margin-bottom: 0.75rem;
      color: var(--sl-text-muted);
    }
  `,
})
export default class BirthdayPeopleComponent {
  private readonly cache = inject(ContentDataCacheService);
  protected readonly viewState = inject(ContentViewStateService);

  /** The context hash. Set by the route. */
  readonly hash = input.required<string>();

  protected readonly messages = ContentCardsMessages;
  /**
   * A new hash starts a new load. The template tells three cases apart: no value yet, null for
   * unavailable content, and a list. An empty list is still a list and shows the sentence for 0
   * people.
   */
  protected readonly people = resource({
    params: this.hash,
    loader: async ({ params: contextHash }) => {
      const view = (await this.cache.getData({ contextHash }))?.view;
      // Content that is missing or of another kind gives null and not undefined. `hasValue()` is
      // false for undefined, so the notice would never appear.
      return view?.case === 'longBirthdayCard' ? view.value.birthdayPerson : null;
    },
  });
}
