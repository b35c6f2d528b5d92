import { Service } from '@angular/core';
import { DateRange, type MatDateRangeSelectionStrategy } from '@angular/material/datepicker';

/**
 * Returns the range after a press on a day. The press starts a new range or completes the current
 * one, in either direction.
 */
export function pickDate(day: Date, { start, end }: DateRange<Date>): DateRange<Date> {
  if (!start || end) return new DateRange(day, null);
  return day < start ? new DateRange(day, start) : new DateRange(start, day);
}

/** Previews the range that a press would select while the pointer moves over the calendar. */
@Service({ autoProvided: false })
export class PickDateStrategy implements MatDateRangeSelectionStrategy<Date> {
  selectionFinished(day: Date | null, range: DateRange<Date>): DateRange<Date> {
    return day ? pickDate(day, range) : range;
  }

  createPreview(day: Date | null, range: DateRange<Date>): DateRange<Date> {
    return day && range.start && !range.end
      ? pickDate(day, range)
      : new DateRange<Date>(null, null);
  }
}
