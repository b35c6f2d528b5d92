/*
 * Puts records into hours, days, weeks or months, depending on how long the requested range is.
 * Each record's time is rounded down to the start of its interval, and records with the same start
 * form a group. Intervals without records are missing from the result.
 */
import { startOfDay } from 'date-fns/startOfDay';
import { startOfHour } from 'date-fns/startOfHour';
import { startOfMonth } from 'date-fns/startOfMonth';
import { startOfWeek } from 'date-fns/startOfWeek';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { ReportGroupBy, getReportGroupBy } from '#domain/report/report-group-by.ts';
import { type TimeSlot, toTimeSlot } from '#domain/report/report-buckets.ts';
import type { DateTime } from '#generated/common';
import { groupBy } from '../lists/group-by.ts';

/**
 * `satisfies` makes a new grouping without an entry here a type error. Weeks start on Sunday, the
 * default of date-fns.
 */
const START_OF_BUCKET = {
  [ReportGroupBy.BY_HOUR]: startOfHour,
  [ReportGroupBy.BY_DAY]: startOfDay,
  [ReportGroupBy.BY_WEEK]: startOfWeek,
  [ReportGroupBy.BY_MONTH]: startOfMonth,
} as const satisfies Record<ReportGroupBy, (date: Date) => Date>;

interface Range {
  readonly startDate?: DateTime | undefined;
  readonly endDate?: DateTime | undefined;
}

/** Groups records in the same intervals as the client's chart, the earliest first. */
export function groupByTimeSlot<T>(
  records: readonly T[],
  timeOf: (record: T) => Date,
  { startDate, endDate }: Range,
  firstMonth: 0 | 1 = 1,
): { start: Date; slot: TimeSlot; records: T[] }[] {
  // Without both ends there is no length to judge by, so months are used.
  const size =
    startDate && endDate
      ? getReportGroupBy(fromDate(startDate), fromDate(endDate))
      : ReportGroupBy.BY_MONTH;
  const startOf: (date: Date) => Date = START_OF_BUCKET[size];
  // The key is a number, because two `Date` objects for the same time aren't equal. By hour,
  // records from 09:10 and 09:50 both get the key of 09:00.
  return [...groupBy(records, record => startOf(timeOf(record)).getTime())]
    .sort(([a], [b]) => a - b)
    .map(([time, records]) => {
      const start = new Date(time);
      return { start, slot: toTimeSlot(start, firstMonth), records };
    });
}
