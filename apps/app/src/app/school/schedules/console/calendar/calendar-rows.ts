import { eachDayOfInterval, formatISO } from 'date-fns';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { NO_SCHEDULE_ID, scheduleOfDay } from '#domain/schedule/schedule-of-day.ts';
import { dayNumber, termsOverlap } from '#domain/schedule/term-dates.ts';
import { shareWeekday } from '#domain/schedule/clashing-days.ts';
import type { BellSchedule } from '#generated/bell_schedule';
import type { Term } from '#generated/term';

export interface CalendarRow {
  /** The date, as in "2026-05-12". */
  readonly id: string;
  readonly date: Date;
  readonly state: 'default' | 'custom' | 'none';
  /** The schedule for the weekday, or `NO_SCHEDULE_ID`. */
  readonly bellId: number;
  readonly effective: BellSchedule | undefined;
}

/** Returns a row for each date of the term. */
export function calendarRows(
  { id, startDate, endDate }: Term,
  schedules: readonly BellSchedule[],
): CalendarRow[] {
  if (!startDate || !endDate || dayNumber(endDate) < dayNumber(startDate)) return [];
  return eachDayOfInterval({ start: fromDate(startDate), end: fromDate(endDate) }).map(date => {
    const { byWeekday, override, effective } = scheduleOfDay(schedules, id, date);
    const assigned = override ? 'custom' : 'default';
    return {
      id: formatISO(date, { representation: 'date' }),
      date,
      state: effective ? assigned : 'none',
      bellId: byWeekday?.id ?? NO_SCHEDULE_ID,
      effective,
    };
  });
}

/** Whether any terms overlap, or two schedules of a term use the same weekday. */
export const hasConflicts = (terms: readonly Term[], schedules: readonly BellSchedule[]): boolean =>
  terms.some(
    term =>
      terms.some(other => other !== term && termsOverlap(term, other)) ||
      shareWeekday(schedules.filter(({ termIds }) => termIds.includes(term.id))),
  );
