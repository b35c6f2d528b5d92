import { Component, computed, input } from '@angular/core';
import { type EventTimes, eventBadgeText } from '#app/community/event-data/event-date-format.ts';

/** The month and the day or days of an event. */
@Component({
  selector: 'sl-event-date-badge',
  template: `{{ month() }}<b class="date-day">{{ days() }}</b>`,
  styleUrl: '../date-badge.css',
  styles: `
    :host(.long-day-duration) b {
      font: var(--sl-type-header-xs);
      line-height: 1.375rem;
    }
    :host(.cancelled) {
      background: var(--sl-bg-sunken);
      color: var(--sl-text-muted);
      text-decoration: line-through;
    }
  `,
  host: { '[class.long-day-duration]': 'days().length > 4' },
})
export class SlEventDateBadgeComponent {
  readonly event = input.required<EventTimes>();
  protected readonly month = computed(() => eventBadgeText(this.event(), 'MMM'));
  protected readonly days = computed(() => eventBadgeText(this.event(), 'd'));
}
