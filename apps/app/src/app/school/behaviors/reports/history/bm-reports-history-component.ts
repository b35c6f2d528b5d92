import { Component, inject } from '@angular/core';
import { ReportDateColumn, ReportType } from '#domain/report';
import { Permission } from '#domain/role';
import type { EditablePbisBehavior } from '#generated/pbis';
import {
  BulkArchiveComponent,
  type RowAction,
  SlReportTableComponent,
  archiveItem,
  editItem,
} from '#ui/report';
import { PermissionsService } from '#app/session';
import { ReportPageMessages, injectRowSelection, reportTable } from '#app/shared/reports';
import { BmService } from '../../bm-service.ts';
import { BmReportsMessages } from '../bm-reports-messages.ts';
import { BmReportsService } from '../bm-reports-service.ts';
import { BmReportsBehaviorEditComponent } from './bm-reports-behavior-edit-component.ts';
import { BEHAVIOR_HISTORY_COLUMNS } from './history-columns.ts';

/** The recorded behaviors. Managers correct and archive them. */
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
