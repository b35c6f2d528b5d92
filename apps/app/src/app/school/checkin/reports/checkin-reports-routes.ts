import { computed, inject } from '@angular/core';
import { RolesService } from '#app/session/roles';
import {
  PEOPLE_FIELD,
  type ReportFilterFields,
  USER_LIST_FIELD,
  injectGradeField,
  injectSelectField,
} from '#app/shared/reports';
import { reportRoutes } from '#app/shared/reports/components';
import { ReportType } from '#domain/report';
import { CheckinService } from '../checkin-service.ts';
import {
  CheckinManagerReportsService,
  type CheckinReportFilter,
} from './checkin-manager-reports-service.ts';
import { historyTable, reasonsTable } from './checkin-report-tables.ts';
import { CheckinReportsMessages as Messages } from './checkin-reports-messages.ts';

function fields() {
  const [checkins, roleService] = [inject(CheckinService), inject(RolesService)];
  const reasons = injectSelectField(Messages.REASON, async () =>
    (await checkins.getReasons()).map(({ id, name }) => ({ label: name, value: id })),
  );
  const roles = injectSelectField(Messages.ROLE, async () =>
    (await roleService.getRoles()).map(({ name, roleType }) => ({ label: name, value: roleType })),
  );
  const grades = injectGradeField();
  return computed<ReportFilterFields<CheckinReportFilter>>(() => ({
    people: PEOPLE_FIELD,
    reason: reasons(),
    grade: grades(),
    role: roles(),
    userList: USER_LIST_FIELD,
  }));
}

export default reportRoutes<CheckinReportFilter>({
  managerType: 'checkin',
  service: () => inject(CheckinManagerReportsService).reports,
  fields,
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
