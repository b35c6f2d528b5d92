/*
 * Replaces the header of a Material calendar and steers that calendar directly. It injects the
 * `MatCalendar` around it, writes its `activeDate` and `currentView`, and has no state of its own
 * for them. The calendar reports such changes through `stateChanges`, from which the label is
 * computed again.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DateAdapter, MAT_DATE_FORMATS } from '@angular/material/core';
import { MatCalendar } from '@angular/material/datepicker';
import { map } from 'rxjs';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { DateMessages } from './date-messages.ts';

/**
 * The header of every calendar. Its arrows change the month, and its label opens the choice of a
 * year.
 */
@Component({
  selector: 'sl-form-date-header',
  imports: [SlBtnComponent, SlIconComponent],
  template: `
    <sl-btn
      variant="icon"
      icon="sl-chevron-left"
      [label]="MESSAGE.BUTTON_PREVIOUS_MONTH"
      (pressed)="previousClicked()"
    />
    <button class="period" type="button" aria-live="polite" (click)="periodClicked()">
      {{ periodLabel() }}<sl-icon iconName="sl-drop-down-arrow" />
    </button>
    <sl-btn
      variant="icon"
      icon="sl-chevron-right"
      [label]="MESSAGE.BUTTON_NEXT_MONTH"
      (pressed)="nextClicked()"
    />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      padding: 0.5rem 0.5rem 0;
    }
    .period {
      --sl-icon-size: 1rem;
      display: flex;
      align-items: center;
      gap: 0.25rem;
      padding: 0.5rem 0.75rem;
      border-radius: var(--sl-radius-medium);
      color: var(--sl-text-muted);
      font: var(--sl-type-label-md);
    }
    .period:hover {
      background: var(--sl-bg-hover);
    }
  `,
})
export class FormDateHeaderComponent {
  protected readonly MESSAGE = DateMessages;
  private readonly calendar = inject<MatCalendar<Date>>(MatCalendar);
  private readonly dates = inject<DateAdapter<Date>>(DateAdapter);
  private readonly formats = inject(MAT_DATE_FORMATS);

  /**
   * `stateChanges` doesn't emit on subscription, so the first label has to be computed here. That
   * call already uses `calendar`, `dates` and `formats`, which must stay declared above this
   * field.
   */
  readonly periodLabel = toSignal(this.calendar.stateChanges.pipe(map(() => this.label())), {
    initialValue: this.label(),
  });

  previousClicked(): void {
    this.move(-1);
  }

  nextClicked(): void {
    this.move(1);
  }

  /**
   * Each press goes one step through a cycle: from the days to the years, then to the months of a
   * year, then back to the days.
   */
  periodClicked(): void {
    const next = { month: 'multi-year', 'multi-year': 'year', year: 'month' } as const;
    this.calendar.currentView = next[this.calendar.currentView];
  }

  /**
   * The arrows move by one month in every view. The adapter keeps the day within the new month, so
   * January 31 plus one month is the last day of February. The calendar then limits the result to
   * its minimum and maximum date.
   */
  private move(months: number): void {
    this.calendar.activeDate = this.dates.addCalendarMonths(this.calendar.activeDate, months);
  }

  /**
   * With the native English formats, a day in May 2026 gives "MAY 2026".
   */
  private label(): string {
    return this.dates
      .format(this.calendar.activeDate, this.formats.display.monthYearLabel)
      .toUpperCase();
  }
}
