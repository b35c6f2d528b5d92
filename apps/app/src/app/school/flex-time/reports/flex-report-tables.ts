/*
 * Defines the tables of the registration, activity, student and staff reports on top of the one
 * report service, so they share its filter. Each table names its report type, the case under which
 * its rows arrive, and how a row is identified. The three statistics tables add a row action that
 * leads to the registrations behind the numbers. It builds a link from the current days and the
 * row, and the router opens it. The factories call inject, so they need an injection context.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { reportTable } from '#app/shared/reports/report-table.ts';
import { FlexReportColumn } from '#domain/flex-time/flex-report-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { FlexActivityStats, FlexStaffStats, FlexStudentsStats } from '#generated/stats_report';
import type { RowAction } from '#ui/report/row-actions.ts';
import {
  ACTIVITY_COLUMNS,
  REGISTRATION_COLUMNS,
  STAFF_COLUMNS,
  STUDENT_COLUMNS,
} from './flex-report-columns.ts';
import { flexReportLink } from './flex-report-query.ts';
import { FtmReportsFilterMessages } from './ftm-reports-messages.ts';
import { FtmReportsService } from './ftm-reports-service.ts';

/**
 * Takes the filter type from the third parameter of flexReportLink, without the undefined that its
 * default value allows.
 */
type LinkFilter = NonNullable<Parameters<typeof flexReportLink>[2]>;

/** Opens the registrations that belong to a row, for the same days. */
function viewRegistrations<Row>(filterOf: (row: Row) => LinkFilter): RowAction<Row> {
  // The services are injected when the action is created, because there is no injection context
  // any more when somebody clicks.
  const { filter } = inject(FtmReportsService).reports;
  const router = inject(Router);
  return {
    icon: 'sl-history',
    label: FtmReportsFilterMessages.HISTORY,
    // The filter signal is read on the click, so the link uses the days selected at that moment.
    // The lists come from the row alone: activity 12 opens the history with activities [12].
    run(row) {
      const type = ReportType.FLEX_PERIOD_REGISTERED;
      const { commands, extras } = flexReportLink(type, filter(), filterOf(row));
      return router.navigate(commands, extras);
    },
  };
}

export function registrationsTable() {
  const service = inject(FtmReportsService);
  return reportTable(service.reports, {
    name: 'FtmReportsRegistrationDatasource',
    type: ReportType.FLEX_PERIOD_REGISTERED,
    rowCase: 'flexReg',
    idOf: ({ id }) => id,
    sort: { active: FlexReportColumn.PERIOD_DATE, direction: 'desc' },
    columns: () => REGISTRATION_COLUMNS,
    archive: {
      permission: Permission.FLEX_TIME_MANAGE,
      // The table hands over the rows, and the service reduces them to their IDs.
      run: rows => service.archiveFlexRegistration(rows),
    },
  });
}

export const activitiesTable = () =>
  reportTable(inject(FtmReportsService).reports, {
    name: 'FtmReportsActivityDatasource',
    type: ReportType.FLEX_ACTIVITIES,
    rowCase: 'flexActivityStats',
    // There is one row for each activity, so the activity's ID identifies it.
    idOf: ({ activityId }) => activityId,
    columns: () => ACTIVITY_COLUMNS,
    rowActions: () => [
      viewRegistrations<FlexActivityStats>(({ activityId }) => ({ activities: [activityId] })),
    ],
  });

export const studentsTable = () =>
  reportTable(inject(FtmReportsService).reports, {
    name: 'FtmReportsStudentsDatasource',
    type: ReportType.FLEX_STUDENTS,
    rowCase: 'flexStudentsStats',
    // The person is optional in the row, so the ID can be undefined.
    idOf: ({ student }) => student?.personHash,
    columns: () => STUDENT_COLUMNS,
    // A row without a student gives an empty list instead of failing on the missing hash.
    rowActions: () => [
      viewRegistrations<FlexStudentsStats>(({ student }) => ({
        registrant: student ? [student.personHash] : [],
      })),
    ],
  });

export const staffTable = () =>
  reportTable(inject(FtmReportsService).reports, {
    name: 'FtmReportsStaffDatasource',
    type: ReportType.FLEX_STAFF,
    rowCase: 'flexStaffStats',
    idOf: ({ staff }) => staff?.personHash,
    columns: () => STAFF_COLUMNS,
    // Staff members are matched as the ones who registered somebody, not as the ones who were
    // registered. This is why the hash goes into registerer here and into registrant for students.
    rowActions: () => [
      viewRegistrations<FlexStaffStats>(({ staff }) => ({
        registerer: staff ? [staff.personHash] : [],
      })),
    ],
  });
