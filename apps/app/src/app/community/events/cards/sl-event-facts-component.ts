import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { hasEventEnded } from '#domain/event/event-time.ts';
import type { ShortEventCardView } from '#generated/content_view';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { EventContentService } from '#app/community/event-data/event-content-service.ts';
import {
  eventBadgeText,
  eventRangeText,
  eventTimeText,
} from '#app/community/event-data/event-date-format.ts';
import type { EventCardView } from './event-going-state-component.ts';
import { EventCardsMessages } from './event-cards-messages.ts';
import { SlEventDateBadgeComponent } from './sl-event-date-badge-component.ts';

// Angular's pipe would bring the symbols of all currencies into the code that everybody loads first.
const formatPrice = (price: number) =>
  price.toLocaleString('en-US', { style: 'currency', currency: 'USD' });

/**
 * The time and place of an event, the number of people who are going, and whether a ticket is
 * needed.
 */
@Component({
  selector: 'sl-event-facts',
  imports: [SafeHtmlDirective, SlEventDateBadgeComponent, SlTagComponent],
  template: `
    <sl-event-date-badge [event]="content()" [class.cancelled]="content().cancelled" />
    <div>
      <!-- eslint-disable-next-line @angular-eslint/template/elements-content -- the directive fills it -->
      <h2 [slSafeHtml]="content().title" [markKeywords]="markKeywords()"></h2>
      <p>{{ line() }}</p>
      @if (content().hasTickets) {
        <p class="tickets">
          {{ messages.TICKETS }}
          @if (content().ticketPrice) {
            {{ price(content().ticketPrice) }}
          }
        </p>
      }
      @if (content().cancelled) {
        <sl-tag color="red">{{ messages.CANCELLED }}</sl-tag>
      } @else if (isOver()) {
        <sl-tag color="grey">{{ messages.PAST_EVENT }}</sl-tag>
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      align-items: flex-start;
      gap: 0.875rem;
    }
    div {
      flex: 1;
      min-width: 0;
    }
    h2 {
      font: var(--sl-type-header-sm);
    }
    p {
      color: var(--sl-card-muted, var(--sl-text-muted));
    }
    .tickets {
      font: var(--sl-type-label-sm);
    }
    sl-tag {
      display: inline-flex;
      margin-top: 0.25rem;
    }
  `,
})
export class SlEventFactsComponent {
  private readonly events = inject(EventContentService);
  private readonly now = injectNow(MINUTE);

  readonly content = input.required<
    EventCardView &
      Pick<ShortEventCardView, 'location' | 'cancelled' | 'hasTickets' | 'ticketPrice'>
  >();
  readonly context = input('');
  readonly markKeywords = input('');
  /** Also shows the end, as on the event's own page. */
  readonly showRange = input(false, { transform: booleanAttribute });

  protected readonly messages = EventCardsMessages;
  protected readonly price = formatPrice;
  protected readonly isOver = computed(() => {
    this.now();
    return hasEventEnded(this.content().startTimestamp, this.content().endTimestamp);
  });
  protected readonly line = computed(() => {
    const { startTimestamp, endTimestamp, allDay, location } = this.content();
    const weekday = eventBadgeText(this.content(), 'EEEE');
    const start = allDay ? this.messages.ALL_DAY : eventTimeText(startTimestamp);
    const range = this.showRange()
      ? eventRangeText(startTimestamp, endTimestamp, false, allDay)
      : '';
    const goingCount = this.events.goingCountOf(this.context(), this.content());
    const going = goingCount ? this.messages.GOING_COUNT(goingCount) : '';
    const day = `${weekday.slice(0, 1)}${weekday.slice(1).toLowerCase()}`;
    // The range of an event that ends on another day contains only its end.
    const times = range.startsWith(start) ? range : `${start} ${range}`.trim();
    return [[day, times].filter(Boolean).join(', '), location, going].filter(Boolean).join(' · ');
  });
}
