import { Service } from '@angular/core';
import { createReportService } from '#app/shared/reports/create-report-service.ts';
import type { PointsFilterState } from '#domain/report/report-filters.ts';
import { toPointsReportFiltersProto } from '#domain/report/report-filter-mappers.ts';
import type { PointsHistoryItem, PointsSummaryItem } from '#generated/points';

/** The one filter of the five points reports. Other pages may set it before they open a report. */
@Service()
export class PmReportsService {
  readonly reports = createReportService<PointsFilterState>({
    fieldsToReset: { teams: ['issuedTo'], issuedTo: ['teams'] },
    convertTableData: value => {
      const row = value as PointsHistoryItem | PointsSummaryItem;
      return 'teamId' in row && row.teamId ? row.teamId : row.issuedTo;
    },
    toRequest: (filter, limit, offset) => ({
      pointsFilters: toPointsReportFiltersProto(filter, limit, offset),
    }),
  });
}
