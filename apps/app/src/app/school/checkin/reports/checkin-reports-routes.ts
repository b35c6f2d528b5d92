import { inject } from '@angular/core';
import { reportRoutes } from '#app/shared/reports/report-routes.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { injectCheckinFields } from './checkin-filters.ts';
import {
  CheckinManagerReportsService,
  type CheckinReportFilter,
} from './checkin-manager-reports-service.ts';
import { historyTable, reasonsTable } from './checkin-report-tables.ts';
import { CheckinReportsMessages as Messages } from './checkin-reports-messages.ts';

export default reportRoutes<CheckinReportFilter>({
  managerType: 'checkin',
  service: () => inject(CheckinManagerReportsService).reports,
  fields: injectCheckinFields,
  reports: [
    { type: ReportType.CHECKIN_HISTORY, label: Messages.HISTORY, table: historyTable },
    {
      type: ReportType.CHECKIN,
      label: Messages.REASONS,
      table: reasonsTable,
      dates: 'day',
      toggle: {
        key: 'type',
        label: Messages.SHOW,
        options: [
          { label: Messages.CHECKINS, value: 'CHECKINS' },
          { label: Messages.ABSENTEES, value: 'ABSENTEES' },
        ],
      },
      exportType: ({ type }) =>
        type === 'ABSENTEES' ? ReportType.CHECKIN_ABSENTEES : ReportType.CHECKIN,
    },
  ],
});
