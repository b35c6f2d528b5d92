import { addMonths } from 'date-fns/addMonths';
import type { DateTime } from '#generated/common';
import type { FlexTimePeriod } from '#generated/flex_time';
import { fromDate, fromDateTime } from '../date/proto-date-converters.ts';
import { isInPast } from '../date/time-of-day.ts';

/** What periods have in common with their minimal form. */
export type PeriodTimes = Pick<FlexTimePeriod, 'date' | 'startTime' | 'endTime'>;

export const periodStart = (period: PeriodTimes): Date => timeOnDay(period.date, period.startTime);

export const periodEnd = (period: PeriodTimes): Date => timeOnDay(period.date, period.endTime);

export const hasPeriodEnded = (period: PeriodTimes, now = new Date()): boolean =>
  periodEnd(period) <= now;

export const isPeriodInProgress = (period: PeriodTimes, now = new Date()): boolean =>
  periodStart(period) <= now && !hasPeriodEnded(period, now);

/** What the page and the dashboard of a student look ahead to: a month, without the periods that are over. */
export const isUpcomingPeriod = (period: PeriodTimes, now = new Date()): boolean =>
  !hasPeriodEnded(period, now) && periodStart(period) <= addMonths(now, 1);

/** A period without a deadline is never past it. */
export const isPastDeadline = (deadline: DateTime | undefined, now = new Date()): boolean =>
  isInPast(deadline && fromDateTime(deadline), now);

/** The wire carries times of day as "13:05:00". */
function timeOnDay(day: DateTime | undefined, time: string): Date {
  const [hours = 0, minutes = 0, seconds = 0] = time.split(':').map(Number);
  const date = day ? fromDate(day) : new Date(NaN);
  date.setHours(hours, minutes, seconds);
  return date;
}
