import { Component, computed, input } from '@angular/core';
import { type EventTimes, eventBadgeText } from '#app/community/event-data';

/** The month and the day or days of an event. */
@Component({
  selector: 'sl-event-date-badge',
  template: `{{ month() }}<b class="date-day">{{ days() }}</b>`,
  styles: `
    :host {
      display: block;
      flex: none;
      min-width: 2.875rem;
      padding: 0.3125rem 0.25rem 0.375rem;
      border-radius: 10px;
      background: var(--sl-bg-selected);
      color: var(--sl-primary);
      font: var(--sl-type-label-xs);
      line-height: 0.875rem;
      text-align: center;
    }
    b {
      display: block;
      font: var(--sl-type-header-md);
      line-height: 1.375rem;
      white-space: nowrap;
    }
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
  protected readonly month = computed(() => eventBadgeText(this.event(), { month: 'short' }));
  protected readonly days = computed(() => eventBadgeText(this.event(), { day: 'numeric' }));
}
