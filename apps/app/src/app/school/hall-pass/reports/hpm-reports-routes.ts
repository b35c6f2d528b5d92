import { computed, inject } from '@angular/core';
import {
  PEOPLE_FIELD,
  type ReportFilterFields,
  type ReportToggle,
  USER_LIST_FIELD,
  injectSelectField,
} from '#app/shared/reports';
import { reportRoutes } from '#app/shared/reports/components';
import { HallPassErrorType, HallPassStatus, hallPassErrorLabel } from '#domain/hall-pass';
import { HallPassCreatedBy, type HallPassFilterState, ReportType } from '#domain/report';
import {
  historyTable,
  overdueTable,
  staffTable,
  studentsTable,
  typesTable,
} from './hpm-report-tables.ts';
import { HpmReportsMessages as Messages } from './hpm-reports-messages.ts';
import { HpmReportsService } from './hpm-reports-service.ts';

const toggle: ReportToggle<HallPassFilterState> = {
  key: 'createdBy',
  label: Messages.CREATED_BY_LABEL,
  options: [
    { label: Messages.SELECT_OPTION_ALL, value: HallPassCreatedBy.ALL },
    { label: Messages.CREATED_BY_LABEL_STUDENT, value: HallPassCreatedBy.STUDENT },
    { label: Messages.CREATED_BY_LABEL_STAFF, value: HallPassCreatedBy.STAFF },
  ],
};

const STATUSES = Object.values(HallPassStatus)
  // An approved pass is reported as scheduled, active, overdue or ended.
  .filter(status => status !== HallPassStatus.APPROVED)
  .map(value => ({ label: value, value }));
const REFUSALS = Object.values(HallPassErrorType).map(value => ({
  label: hallPassErrorLabel(value),
  value,
}));

function fields() {
  const service = inject(HpmReportsService);
  const types = injectSelectField(Messages.SELECT_LABEL_TYPE, async () =>
    (await service.getHallPassTypes()).map(({ id, name }) => ({ label: name, value: id })),
  );
  return computed<ReportFilterFields<HallPassFilterState>>(() => ({
    people: PEOPLE_FIELD,
    hallpassType: types(),
    userList: USER_LIST_FIELD,
    status: { type: 'multi-select', label: Messages.SELECT_LABEL_STATUS, options: STATUSES },
    deniedBy: {
      type: 'multi-select',
      label: Messages.SELECT_LABEL_DENIED_BY,
      options: REFUSALS,
    },
  }));
}

export default reportRoutes({
  managerType: 'hall_pass',
  service: () => inject(HpmReportsService).reports,
  fields,
  reports: [
    {
      type: ReportType.HALL_PASS_SUMMARY,
      label: Messages.REPORT_SUMMARY,
      loadComponent: async () =>
        (await import('./hpm-reports-summary-component.ts')).HpmReportsSummaryComponent,
    },
    { type: ReportType.HALL_PASS_HISTORY, label: Messages.REPORT_HISTORY, table: historyTable },
    { type: ReportType.HALL_PASS_STUDENT, label: Messages.REPORT_USERS, table: studentsTable },
    { type: ReportType.HALL_PASS_STAFF, label: Messages.REPORT_CREATORS, table: staffTable },
    { type: ReportType.HALL_PASS_TYPES, label: Messages.REPORT_TYPES, table: typesTable },
    { type: ReportType.HALL_PASS_OVERDUE, label: Messages.REPORT_LATE, table: overdueTable },
  ].map(report => ({ ...report, toggle })),
});
