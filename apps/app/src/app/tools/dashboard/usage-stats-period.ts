/*
 * Defines the periods offered for the usage stats, each with a function that works out its dates
 * when called.
 */
import { endOfDay, startOfDay, subDays } from 'date-fns';
import type { ReportDateRange } from '#domain/report/report-date-range.ts';
import { ToolsDashboardMessages } from './tools-dashboard-messages.ts';

type UsageStatsPeriod = 'LAST_7_DAYS' | 'LAST_30_DAYS';

interface PeriodOption {
  readonly label: string;
  readonly value: UsageStatsPeriod;
  readonly getRange: () => ReportDateRange;
}

/** A range of whole days that ends yesterday. */
const rangeOf = (days: number) => (): ReportDateRange => {
  // The clock is read on each call, so a page left open overnight doesn't keep old dates.
  const endDate = endOfDay(subDays(new Date(), 1));
  // Both ends count, hence `days - 1`: 7 days ending on February 28 start on the 22nd.
  return { startDate: startOfDay(subDays(endDate, days - 1)), endDate };
};

/**
 * The tuple type promises a first entry, which serves as the default period.
 */
export const USAGE_STATS_PERIOD_OPTIONS: readonly [PeriodOption, ...PeriodOption[]] = [
  { label: ToolsDashboardMessages.FILTER_7_DAYS, value: 'LAST_7_DAYS', getRange: rangeOf(7) },
  { label: ToolsDashboardMessages.FILTER_30_DAYS, value: 'LAST_30_DAYS', getRange: rangeOf(30) },
];
