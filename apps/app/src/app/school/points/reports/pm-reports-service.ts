import { Service } from '@angular/core';
import { createReportService } from '#app/shared/reports/create-report-service.ts';
import type { PointsFilterState } from '#domain/report/report-filters.ts';
import { toPointsReportFiltersProto } from '#domain/report/report-filter-mappers.ts';

/** The query parameters with the filters of the reports. */
export const POINTS_QUERY_FILTERS = {
  issuedTo: 'person_hashes',
  grades: 'grades',
  teams: 'team_ids',
  rewards: 'reward_ids',
  userList: 'user_list_ids',
} as const satisfies Partial<Record<keyof PointsFilterState, string>>;

/** The filter shared by the five points reports. */
@Service()
export class PmReportsService {
  readonly reports = createReportService<PointsFilterState>({
    toRequest: (filter, limit, offset) => ({
      pointsFilters: toPointsReportFiltersProto(filter, limit, offset),
    }),
  });
}
