import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { requiresCompletion } from '#domain/behavior/consequence-rules.ts';
import { startOfSchoolYear } from '#domain/date/school-year-of.ts';
import { ReportDateColumn } from '#domain/report/report-date-column.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { EditableConsequence } from '#generated/pbis';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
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
import { BmReportsConsequenceEditComponent } from './bm-reports-consequence-edit-component.ts';
import { CONSEQUENCE_HISTORY_COLUMNS } from './history-columns.ts';

const messages = { ...BmReportsMessages, ...ReportPageMessages };
const idOf = ({ consequence }: EditableConsequence) => consequence!.id;

/** The recorded consequences. Managers can edit, complete, reactivate and archive them. */
@Component({
  selector: 'sl-bm-reports-cons-history',
  imports: [BulkArchiveComponent, SlBtnComponent, SlReportTableComponent],
  template: `
    <sl-report-table
      [dataSourceService]="table"
      [actionService]="mayManage() ? selection : undefined"
      [selectionMessage]="messages.SELECTION(open().length, complete().length)"
      [errorTitle]="messages.BACKEND_ERROR"
    >
      <ng-template #actionBar>
        @if (open().length) {
          <sl-btn
            id="report-report-view-click-complete-csq"
            variant="text"
            size="small"
            icon="checkmark"
            [loading]="calls.isRunning()"
            (pressed)="markAsComplete()"
          >
            {{ messages.MARK_COMPLETE }}
          </sl-btn>
        }
        @if (complete().some(isReactivatable)) {
          <sl-btn
            id="report-report-view-click-incomplete-csq"
            variant="text"
            size="small"
            icon="checkmark"
            [loading]="isReactivating()"
            (pressed)="markAsNotComplete()"
          >
            {{ messages.MARK_NOT_COMPLETE }}
          </sl-btn>
        }
        <sl-bulk-archive
          [selection]="selection"
          [table]="table"
          [archive]="archive"
          [heading]="messages.CONSEQUENCE_ARCHIVE_HEADING"
        />
      </ng-template>
    </sl-report-table>
  `,
})
export class BmReportsConsHistoryComponent {
  private readonly bm = inject(BmService);
  private readonly permissions = inject(PermissionsService);
  private readonly service = inject(BmReportsService);
  private readonly reports = this.service.reports;
  protected readonly calls = injectCallRunner();
  protected readonly isReactivating = signal(false);

  protected readonly messages = messages;
  protected readonly mayManage = () => this.permissions.hasPermission(Permission.PBIS_TYPE_MANAGE);
  protected readonly archive = (rows: readonly EditableConsequence[]) =>
    this.bm.deleteConsequences(rows.map(idOf));

  readonly table = reportTable(this.reports, {
    name: 'BmReportsConsHistoryService',
    type: ReportType.PBIS_CONS_HISTORY,
    rowCase: 'editableConsequences',
    idOf,
    sort: { active: ReportDateColumn.ISSUED_DATE, direction: 'desc' },
    columns: () => CONSEQUENCE_HISTORY_COLUMNS,
    rowActions: (): RowAction<EditableConsequence>[] =>
      this.mayManage()
        ? [editItem(BmReportsConsequenceEditComponent), archiveItem(row => this.archive([row]))]
        : [],
  });
  protected readonly selection = injectRowSelection(this.table);
  protected readonly open = computed(() => this.selected(false));
  /** Warnings are complete as soon as they are given. */
  protected readonly isReactivatable = ({ consequence }: EditableConsequence): boolean =>
    consequence!.complete && requiresCompletion(consequence!.type?.typeId);
  protected readonly complete = computed(() => this.selected(true));

  constructor() {
    const id = Number(inject(ActivatedRoute).snapshot.queryParamMap.get('consequenceId'));
    if (id && this.service.followLinkTo(id)) this.filterByConsequenceId(id);
  }

  protected markAsComplete(): void {
    const rows = this.open();
    const complete = async () => {
      for (const row of await this.bm.completeConsequences(rows)) this.table.replaceRow(row, row);
      this.selection.clearSelection();
    };
    void this.calls.run(complete, { failed: messages.COMPLETE_ERROR });
  }

  protected async markAsNotComplete(): Promise<void> {
    this.isReactivating.set(true);
    try {
      await this.selection.runOnSelection({
        heading: messages.CONSEQUENCE_REACTIVATE_HEADING,
        message: () => messages.CONSEQUENCE_REACTIVATE_MESSAGE,
        confirmLabel: messages.CONSEQUENCE_REACTIVATE_LABEL,
        failure: messages.REACTIVATE_ERROR,
        run: async rows => {
          for (const row of rows.filter(this.isReactivatable)) {
            const saved = await this.bm.reactivateConsequence(row);
            if (saved) this.table.replaceRow(row, saved);
            else this.table.removeRow(row);
          }
        },
      });
    } finally {
      this.isReactivating.set(false);
    }
  }

  private selected(isComplete: boolean): EditableConsequence[] {
    return this.selection.selection().filter(row => row.consequence!.complete === isComplete);
  }

  /** Filters by one consequence, in the whole school year. */
  private filterByConsequenceId(id: number): void {
    const now = new Date();
    this.reports.clearFilter();
    this.reports.setFilter('consID', String(id));
    this.reports.setFilter('startDate', startOfSchoolYear(now));
    this.reports.setAndApplyFilter('endDate', now);
  }
}
