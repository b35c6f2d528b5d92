import { Service } from '@angular/core';
import { DateRange, type MatDateRangeSelectionStrategy } from '@angular/material/datepicker';

/** The range after a press on a day: a new one begins, or the one begun ends, whichever way round. */
export function pickDate(day: Date, { start, end }: DateRange<Date>): DateRange<Date> {
  if (!start || end) return new DateRange(day, null);
  return day < start ? new DateRange(day, start) : new DateRange(start, day);
}

/** Lets the calendar show, while the pointer moves, which range a press would make. */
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
