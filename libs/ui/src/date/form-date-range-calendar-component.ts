/*
 * Wraps a Material calendar so that a parent can own the selected range. A pressed day and the
 * current range go through `pickDate`, and the result is only emitted. The selection changes when
 * the parent passes the new range back as `selectedRange`.
 */
import { Component, effect, input, output, viewChild } from '@angular/core';
import { provideNativeDateAdapter } from '@angular/material/core';
import {
  DateRange,
  MAT_DATE_RANGE_SELECTION_STRATEGY,
  MatCalendar,
} from '@angular/material/datepicker';
import { FormDateHeaderComponent } from './form-date-header-component.ts';
import { PickDateStrategy, pickDate } from './pick-date.ts';

/** A calendar in which two presses select a range. */
@Component({
  selector: 'sl-form-date-range-calendar',
  imports: [MatCalendar],
  template: `
    <mat-calendar
      [headerComponent]="header"
      [startAt]="selectedRange().start"
      [selected]="selectedRange()"
      [minDate]="minDate() ?? null"
      [maxDate]="maxDate() ?? null"
      (selectedChange)="select($event!)"
    />
  `,
  styleUrl: './calendar-component.css',
  providers: [
    provideNativeDateAdapter(),
    { provide: MAT_DATE_RANGE_SELECTION_STRATEGY, useClass: PickDateStrategy },
  ],
})
export class FormDateRangeCalendarComponent {
  readonly selectedRange = input(new DateRange<Date>(null, null));
  /**
   * The calendar shows the month of this day when it changes. Pressing a day doesn't change the
   * month.
   */
  readonly shownDay = input<Date>();
  readonly minDate = input<Date | null>();
  readonly maxDate = input<Date | null>();

  /**
   * The end is null as long as the range has only its start.
   */
  readonly dateSelected = output<{ start: Date; end: Date | null }>();

  protected readonly header = FormDateHeaderComponent;
  private readonly calendar = viewChild.required<MatCalendar<Date>>(MatCalendar);

  constructor() {
    // `mat-calendar` uses `startAt` only when it is created, so a later change of month has to be
    // written to `activeDate`. The effect depends on `shownDay` and not on the range, which is why
    // a press on a day leaves the month as it is. Without a day, nothing moves.
    effect(() => {
      const day = this.shownDay();
      if (day) this.calendar().activeDate = day;
    });
  }

  protected select(day: Date): void {
    const { start, end } = pickDate(day, this.selectedRange());
    this.dateSelected.emit({ start: start!, end });
  }
}
