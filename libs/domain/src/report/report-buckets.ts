import { eachDayOfInterval } from 'date-fns/eachDayOfInterval';
import { eachMonthOfInterval } from 'date-fns/eachMonthOfInterval';
import { eachWeekOfInterval } from 'date-fns/eachWeekOfInterval';
import { endOfWeek } from 'date-fns/endOfWeek';
import { format } from 'date-fns/format';
import { getWeek } from 'date-fns/getWeek';
import { type ReportDateRange, formatReportDay, parseReportDay } from './report-date-range.ts';
import { ReportGroupBy, getReportGroupBy } from './report-group-by.ts';

/** The time fields of a summary row. */
export interface TimeSlot {
  /** A date text, read with `parseReportDay`. */
  readonly date: string;
  /** 1 to 24; midnight is 24. */
  readonly hour: number;
  /** The week of the year; weeks start on Sunday. */
  readonly week: number;
  readonly month: number;
  readonly year: number;
}

/** The number of January in a row: 1 for hall passes, 0 for behaviours. */
type FirstMonth = 0 | 1;

export function toTimeSlot(date: Date, firstMonth: FirstMonth = 1): TimeSlot {
  return {
    date: formatReportDay(date),
    hour: date.getHours() || 24,
    week: getWeek(date),
    month: date.getMonth() + firstMonth,
    year: date.getFullYear(),
  };
}

interface Grouping {
  readonly starts: (range: { start: Date; end: Date }) => Date[];
  readonly label: (start: Date) => string;
  readonly key: (slot: TimeSlot) => string | number;
}

const dayLabel = (day: Date) => format(day, 'MMM d');

const GROUPINGS: Record<ReportGroupBy, Grouping> = {
  [ReportGroupBy.BY_HOUR]: {
    // A fixed day, since the range's own may lack an hour when the clocks change.
    starts: () => Array.from({ length: 24 }, (_, index) => new Date(2001, 0, 1, index + 1)),
    label: start => format(start, 'h a'),
    key: ({ hour }) => hour,
  },
  [ReportGroupBy.BY_DAY]: {
    starts: eachDayOfInterval,
    label: dayLabel,
    key: ({ date }) => parseReportDay(date).getTime(),
  },
  [ReportGroupBy.BY_WEEK]: {
    starts: eachWeekOfInterval,
    label: start => `${dayLabel(start)} - ${dayLabel(endOfWeek(start))}`,
    key: ({ week }) => week,
  },
  [ReportGroupBy.BY_MONTH]: {
    starts: eachMonthOfInterval,
    label: start => format(start, 'MMMM'),
    key: ({ year, month }) => `${year}-${month}`,
  },
};

/** The bars of a summary chart over a date range. */
export function createReportBuckets(
  { startDate, endDate }: ReportDateRange,
  firstMonth: FirstMonth = 1,
  groupBy = getReportGroupBy(startDate, endDate),
) {
  const { starts, label, key } = GROUPINGS[groupBy];
  const buckets = starts({ start: startDate, end: endDate });
  const indexes = new Map(
    buckets.map((start, index) => [key(toTimeSlot(start, firstMonth)), index]),
  );

  return {
    labels: buckets.map(label),
    /** Returns one sum for each label. Rows outside the range are ignored. */
    sum: <Row extends TimeSlot>(rows: readonly Row[], valueOf: (row: Row) => number): number[] => {
      const sums = buckets.map(() => 0);
      for (const row of rows) {
        const index = indexes.get(key(row));
        if (index !== undefined) sums[index]! += valueOf(row);
      }
      return sums;
    },
  };
}
