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
  styles: `
    :host {
      display: block;
      flex: none;
      width: 2.875rem;
      padding: 0.3125rem 0 0.375rem;
      border-radius: 10px;
      background: var(--sl-bg-selected);
      color: var(--sl-primary);
      font: var(--sl-type-label-xs);
      line-height: 0.875rem;
      text-align: center;
      text-transform: uppercase;
    }
    b {
      display: block;
      font: var(--sl-type-header-md);
      line-height: 1.375rem;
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
  /** For lists that go beyond the present month. */
  readonly showMonth = input(false, { transform: booleanAttribute });
}
