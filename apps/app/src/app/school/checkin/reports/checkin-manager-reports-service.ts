import { Service } from '@angular/core';
import { createReportService } from '#app/shared/reports/create-report-service.ts';
import type { CheckInFilterState } from '#domain/report/report-filters.ts';
import { toCheckInReportFiltersProto } from '#domain/report/report-filter-mappers.ts';

export interface CheckinReportFilter extends CheckInFilterState {
  /** The rows of the reasons report. The value selects the report and isn't sent. */
  readonly type?: 'CHECKINS' | 'ABSENTEES';
}

/** The filter and the calls of the check-in reports. Other pages set the filter before opening one. */
@Service()
export class CheckinManagerReportsService {
  readonly reports = createReportService<CheckinReportFilter>({
    initialFilter: () => ({ type: 'CHECKINS' }),
    nonArrayKeys: ['type'],
    toRequest: (filter, limit, offset) => ({
      checkInFilters: toCheckInReportFiltersProto(filter, limit, offset),
    }),
  });
}
