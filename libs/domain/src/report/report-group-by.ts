import { differenceInCalendarDays } from 'date-fns/differenceInCalendarDays';
import type { ValueOf } from '../type/value-of.ts';

/** The size of the time buckets of a summary. */
export const ReportGroupBy = {
  BY_HOUR: 'hour',
  BY_DAY: 'day',
  BY_WEEK: 'week',
  BY_MONTH: 'month',
} as const;
export type ReportGroupBy = ValueOf<typeof ReportGroupBy>;

/** The client and the backend both derive the bucket size from the range, whose ends both count. */
export function getReportGroupBy(startDate: Date, endDate: Date): ReportGroupBy {
  const days = differenceInCalendarDays(endDate, startDate) + 1;
  if (days <= 1) return ReportGroupBy.BY_HOUR;
  if (days <= 31) return ReportGroupBy.BY_DAY;
  return days <= 26 * 7 ? ReportGroupBy.BY_WEEK : ReportGroupBy.BY_MONTH;
}
