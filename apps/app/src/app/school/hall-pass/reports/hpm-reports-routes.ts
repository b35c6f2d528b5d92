import { computed, inject } from '@angular/core';
import {
  PEOPLE_FIELD,
  type ReportFilterFields,
  type ReportToggle,
  USER_LIST_FIELD,
  injectSelectField,
} from '#app/shared/reports';
import { MembershipListService } from '#app/shared/membership-list';
import { reportRoutes } from '#app/shared/reports/components';
import { HallPassErrorType, HallPassStatus, hallPassErrorLabel } from '#domain/hall-pass';
import { MembershipListType } from '#domain/membership-list';
import { HallPassCreatedBy, type HallPassFilterState, ReportType } from '#domain/report';
import { HallPassService } from '../hall-pass-service.ts';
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

const toOption = ({ id, name }: { id: number; name: string }) => ({ label: name, value: id });

function fields() {
  const service = inject(HpmReportsService);
  const types = injectSelectField(Messages.SELECT_LABEL_TYPE, async () =>
    (await service.getHallPassTypes()).map(toOption),
  );
  const [hallPasses, lists] = [inject(HallPassService), inject(MembershipListService)];
  const groups = injectSelectField(Messages.SELECT_LABEL_NO_PARTY, async () =>
    (await lists.getMembershipListByType([MembershipListType.NO_PARTY])).map(toOption),
  );
  const blackouts = injectSelectField(Messages.SELECT_LABEL_BLACKOUT, async () =>
    (await hallPasses.getBlackOutWindows()).map(toOption),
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
    deniedByNoParty: groups(),
    deniedByBlackout: blackouts(),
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
