import { Service } from '@angular/core';
import { createReportService } from '#app/shared/reports';
import { type CheckInFilterState, toCheckInReportFiltersProto } from '#domain/report';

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
