import { Service } from '@angular/core';
import { createReportService } from '#app/shared/reports/create-report-service.ts';
import type { CheckInFilterState } from '#domain/report/report-filters.ts';
import { toCheckInReportFiltersProto } from '#domain/report/report-filter-mappers.ts';

export interface CheckinReportFilter extends CheckInFilterState {
  /** Which rows the reasons report shows. It picks the report and is not sent. */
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
