import { DatePipe } from '@angular/common';
import { Component, booleanAttribute, input } from '@angular/core';

/** The weekday and day of the month, beside the events of that day. */
@Component({
  selector: 'sl-day-badge',
  imports: [DatePipe],
  template: `{{ day() | date: 'EEE' }}<b>{{ day().getDate() }}</b>
    @if (showMonth()) {
      {{ day() | date: 'MMM' }}
    }`,
  styleUrl: '../date-badge.css',
  styles: `
    :host {
      text-transform: uppercase;
    }
    :host(.today) {
      background: var(--sl-primary);
      color: var(--sl-on-primary);
    }
  `,
  host: { '[class.today]': 'isToday()' },
})
export class SlDayBadgeComponent {
  readonly day = input.required<Date>();
  readonly isToday = input.required<boolean>();
  /** Adds the month, for lists that contain more than the current one. */
  readonly showMonth = input(false, { transform: booleanAttribute });
}
