/*
 * Translates report filters into the URL of a report. The map ties each filter key to its query
 * parameter, and flexReportLink uses it to write the lists next to the date range. The same map is
 * given to the report routes as their URL filters, so links and routes agree on the names.
 */
import { type ReportDateRange, dateRangeToQueryParams } from '#domain/report/report-date-range.ts';
import type { ReportType } from '#domain/report/report-type.ts';
import type { FlexReportFilter } from './ftm-reports-service.ts';
import { FlexTimeManagerRoutes } from '../ftm-route-names.ts';

/** The query parameters with the filters of the reports. */
export const FLEX_QUERY_FILTERS = {
  periods: 'period_ids',
  activities: 'activity_ids',
  registrant: 'registrant_hashes',
  registerer: 'registerer_hashes',
  checkinStatuses: 'check_in_statuses',
  userList: 'user_list_ids',
} as const satisfies Partial<Record<keyof FlexReportFilter, string>>;

/**
 * Only keys of the map are allowed, so a link can't carry a filter that has no parameter name.
 */
type FlexQueryFilter = Partial<
  Record<keyof typeof FLEX_QUERY_FILTERS, readonly (string | number)[]>
>;

/** Returns the arguments for `Router.navigate` that open a report with these filters. */
export function flexReportLink(
  type: ReportType,
  range: Partial<ReportDateRange>,
  filter: FlexQueryFilter = {},
) {
  // Each list becomes one JSON string: activities [12, 15] turns into activity_ids with the value
  // "[12,15]". An empty list is kept as "[]", and a key that is left out adds no parameter.
  const lists = Object.fromEntries(
    Object.entries(filter).map(([key, values]) => [
      FLEX_QUERY_FILTERS[key as keyof typeof FLEX_QUERY_FILTERS],
      JSON.stringify(values),
    ]),
  ) as Record<string, string>;
  return {
    commands: ['/', FlexTimeManagerRoutes.ROOT, FlexTimeManagerRoutes.REPORTS, type],
    extras: { queryParams: { ...dateRangeToQueryParams(range), ...lists } },
  };
}
