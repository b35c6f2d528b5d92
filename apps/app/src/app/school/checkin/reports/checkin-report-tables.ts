import { computed, inject } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { reportTable } from '#app/shared/reports/report-table.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { EditableCheckin } from '#generated/checkin';
import { createReportTable } from '#ui/report/create-report-table.ts';
import { editItem } from '#ui/report/row-actions.ts';
import { CheckinService } from '../checkin-service.ts';
import { CheckinManagerReportsService } from './checkin-manager-reports-service.ts';
import { ABSENTEE_COLUMNS, CHECKIN_COLUMNS, type CheckinRow } from './checkin-report-columns.ts';
import { CmHistoryEditComponent } from './cm-history-edit-component.ts';

export function historyTable() {
  const checkins = inject(CheckinService);
  const mayEdit = inject(PermissionsService).hasPermission(Permission.CHECKIN_TYPE_MANAGE);
  return reportTable(inject(CheckinManagerReportsService).reports, {
    name: 'CheckinHistoryTableDataSource',
    type: ReportType.CHECKIN,
    rowCase: 'editableCheckin',
    idOf: ({ checkin }) => checkin!.id,
    sort: { active: ReportDateColumn.CHECKIN_DATE, direction: 'desc' },
    columns: () => CHECKIN_COLUMNS,
    rowActions: () => (mayEdit ? [editItem<EditableCheckin>(CmHistoryEditComponent)] : []),
    archive: {
      permission: Permission.CHECKIN_TYPE_MANAGE,
      run: rows => checkins.archiveCheckin(rows.map(({ checkin }) => checkin!)),
    },
  });
}

/** The check-ins or the missing students of one day, depending on the filter. */
export function reasonsTable() {
  const { reports } = inject(CheckinManagerReportsService);
  const showsAbsentees = computed(() => reports.filter().type === 'ABSENTEES');
  return createReportTable<CheckinRow>({
    name: 'CheckinReasonsTableDataSource',
    filter: reports.filter,
    idOf: ({ checkin }) => checkin!.id || `${checkin!.reason?.id} ${checkin!.person?.hash}`,
    columns: () => (showsAbsentees() ? ABSENTEE_COLUMNS : CHECKIN_COLUMNS),
    async fetch(query) {
      if (!showsAbsentees()) return reports.getReport(ReportType.CHECKIN, 'editableCheckin', query);
      // The table may still be sorted by a column that exists only for check-ins.
      const sort = ABSENTEE_COLUMNS.some(({ key }) => key === query.sort?.active)
        ? query.sort
        : undefined;
      const page = await reports.getReport(ReportType.CHECKIN_ABSENTEES, 'checkin', {
        ...query,
        sort,
      });
      return { ...page, items: page.items.map(checkin => ({ checkin })) };
    },
  });
}
