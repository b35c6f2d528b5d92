import { Component, inject } from '@angular/core';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { EditablePbisBehavior } from '#generated/pbis';
import { BulkArchiveComponent } from '#ui/report/bulk-archive-component.ts';
import { type RowAction, archiveItem, editItem } from '#ui/report/row-actions.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { ReportPageMessages } from '#app/shared/reports/report-messages.ts';
import { injectRowSelection } from '#app/shared/reports/inject-row-selection.ts';
import { reportTable } from '#app/shared/reports/report-table.ts';
import { BmService } from '../../bm-service.ts';
import { BmReportsMessages } from '../bm-reports-messages.ts';
import { BmReportsService } from '../bm-reports-service.ts';
import { BmReportsBehaviorEditComponent } from './bm-reports-behavior-edit-component.ts';
import { BEHAVIOR_HISTORY_COLUMNS } from './history-columns.ts';

/** The recorded behaviors. Managers can edit and archive them. */
@Component({
  selector: 'sl-bm-reports-history',
  imports: [BulkArchiveComponent, SlReportTableComponent],
  template: `
    <sl-report-table
      [dataSourceService]="table"
      [actionService]="mayManage() ? selection : undefined"
      [errorTitle]="messages.BACKEND_ERROR"
    >
      <ng-template #actionBar>
        <sl-bulk-archive
          [selection]="selection"
          [table]="table"
          [archive]="archive"
          [heading]="messages.BEHAVIOR_ARCHIVE_HEADING"
          [message]="messages.BEHAVIOR_ARCHIVE_MESSAGE"
        />
      </ng-template>
    </sl-report-table>
  `,
})
export class BmReportsHistoryComponent {
  private readonly bm = inject(BmService);
  private readonly permissions = inject(PermissionsService);

  protected readonly messages = { ...BmReportsMessages, ...ReportPageMessages };
  protected readonly mayManage = () => this.permissions.hasPermission(Permission.PBIS_TYPE_MANAGE);
  protected readonly archive = (rows: readonly EditablePbisBehavior[]) =>
    this.bm.deleteBehaviors(rows.map(({ behavior }) => behavior!.id));

  readonly table = reportTable(inject(BmReportsService).reports, {
    name: 'BmReportsHistoryService',
    type: ReportType.PBIS_HISTORY,
    rowCase: 'editableBehaviors',
    idOf: ({ behavior }) => behavior!.id,
    sort: { active: ReportDateColumn.BEHAVIOR_DATE, direction: 'desc' },
    columns: () => BEHAVIOR_HISTORY_COLUMNS,
    rowActions: (): RowAction<EditablePbisBehavior>[] =>
      this.mayManage()
        ? [
            editItem(BmReportsBehaviorEditComponent),
            archiveItem(row => this.archive([row]), {
              message: BmReportsMessages.BEHAVIOR_ARCHIVE_MESSAGE,
            }),
          ]
        : [],
  });
  protected readonly selection = injectRowSelection(this.table);
}
