import { inject } from '@angular/core';
import { BellSchedulePermissionsService } from '#app/school/schedules/bell-schedule-permissions-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { reportTable } from '#app/shared/reports/report-table.ts';
import { HallPassReportFilter } from '#domain/report/hall-pass-report-filter.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { EditableHallPass } from '#generated/hall_pass';
import { type RowAction, editItem, viewHistory, viewSummary } from '#ui/report/row-actions.ts';
import { HallPassReportColumns as Columns } from './hall-pass-report-columns.ts';
import { HpmReportsHistoryEditComponent } from './hpm-reports-history-edit-component.ts';
import { HpmReportsService } from './hpm-reports-service.ts';

const { ISSUED_TO, ISSUED_BY, HALLPASS_TYPE } = HallPassReportFilter;
const TOP_ROWS = 5;

/** The buttons that open the summary and the history with the row as their filter. */
function links<Row>(filter: typeof ISSUED_TO | typeof ISSUED_BY | typeof HALLPASS_TYPE) {
  const { reports } = inject(HpmReportsService);
  const to = (type: ReportType) => ({ filter, url: `/hall-pass/reports/${type}` });
  return (): RowAction<Row>[] => [
    viewSummary(reports, to(ReportType.HALL_PASS_SUMMARY)),
    viewHistory(reports, to(ReportType.HALL_PASS_HISTORY)),
  ];
}

// `isTop` creates the short version for the summary, whose columns can't be changed.

export const studentsTable = (isTop = false) =>
  reportTable(inject(HpmReportsService).reports, {
    ...(isTop ? { limit: TOP_ROWS } : { name: 'HpmReportsUsersService' }),
    type: ReportType.HALL_PASS_STUDENT,
    rowCase: 'hpPerson',
    idOf: ({ info }) => info?.personHash,
    columns: () => (isTop ? Columns.TOP_PEOPLE : Columns.STUDENTS),
    rowActions: links(ISSUED_TO),
  });

export const staffTable = (isTop = false) =>
  reportTable(inject(HpmReportsService).reports, {
    ...(isTop ? { limit: TOP_ROWS } : { name: 'HpmReportsCreatorsService' }),
    type: ReportType.HALL_PASS_STAFF,
    rowCase: 'hpPerson',
    idOf: ({ info }) => info?.personHash,
    columns: () => (isTop ? Columns.TOP_PEOPLE : Columns.STAFF),
    rowActions: links(ISSUED_BY),
  });

export const typesTable = (isTop = false) =>
  reportTable(inject(HpmReportsService).reports, {
    ...(isTop ? { limit: TOP_ROWS } : { name: 'HpmReportsTypesService' }),
    type: ReportType.HALL_PASS_TYPES,
    rowCase: 'hpSummary',
    idOf: ({ typeId }) => typeId,
    columns: () => Columns.TYPES,
    rowActions: links(HALLPASS_TYPE),
  });

export const overdueTable = () =>
  reportTable(inject(HpmReportsService).reports, {
    name: 'HpmReportsLatePassesService',
    type: ReportType.HALL_PASS_OVERDUE,
    rowCase: 'hpPersonExpired',
    idOf: ({ info }) => info?.personHash,
    columns: () => Columns.OVERDUE,
    rowActions: links(ISSUED_TO),
  });

export function historyTable() {
  const mayEdit = inject(PermissionsService).hasPermission(Permission.HALL_PASS_TYPE_MANAGE);
  const service = inject(HpmReportsService);
  const bell = inject(BellSchedulePermissionsService);
  return reportTable(service.reports, {
    name: 'HpmReportsHistoryService',
    type: ReportType.HALL_PASS_HISTORY,
    rowCase: 'editableHallPass',
    idOf: ({ hallPass }) => hallPass!.id,
    sort: { active: ReportDateColumn.START_DATE, direction: 'desc' },
    columns: () =>
      bell.isBellScheduleEnabledForCurrentUser() ? Columns.HISTORY_WITH_PERIOD : Columns.HISTORY,
    rowActions: () => (mayEdit ? [editItem<EditableHallPass>(HpmReportsHistoryEditComponent)] : []),
    archive: {
      permission: Permission.HALL_PASS_TYPE_MANAGE,
      run: rows => service.archiveHallPass(rows),
    },
  });
}
