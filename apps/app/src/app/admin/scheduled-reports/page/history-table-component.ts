/*
 * Lists the past report files and downloads one when its button is pressed. The constructor asks
 * the store to load, and the template draws the table only once `store.pastReports()` has a value;
 * the table then reads the same signal through `rows`. A download passes through `downloads`,
 * which tracks the row under its report ID, and then through `calls`, which runs the request and
 * holds the message for a failure. The button reads its disabled state from `downloads` under that
 * same ID.
 */
import { Component, type TemplateRef, computed, inject, viewChild } from '@angular/core';
import { PastReportStatus } from '#domain/report/past-report-status.ts';
import {
  type PastReportRecord,
  ScheduledReportsHistoryService,
} from '#app/shared/reports/scheduled-reports-history-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { createLoadedTable } from '#ui/report/create-loaded-table.ts';
import { createBusyRows } from '../create-busy-rows.ts';
import {
  DOWNLOADABLE_STATUSES,
  ReportHistoryMessages as Messages,
  reportError,
} from '../scheduled-reports-messages.ts';
import { ScheduledReportsHistoryStore } from '../scheduled-reports-history-store.ts';

/** The files that reports have produced. They can be downloaded again. */
@Component({
  selector: 'sl-sm-sr-history-table',
  imports: [SlBtnComponent, SlIconComponent, SlLoadStatusComponent, SlReportTableComponent],
  template: `
    <sl-load-status [source]="store.source" [failed]="messages.LOAD_ERROR" />
    @if (store.pastReports()) {
      <sl-report-table
        disableMaxHeight
        [dataSourceService]="table"
        [sortable]="false"
        [noResultsTitle]="messages.NO_RESULTS_TITLE"
        [noResultsMessage]="messages.NO_RESULTS_DESC"
      />
    }
    <ng-template #file let-report>
      <span class="file">
        @if (isDownloadable(report.status)) {
          <sl-btn
            variant="icon"
            icon="download-o"
            [id]="'scheduled-reports-click-download-' + report.id"
            [tooltip]="messages.DOWNLOAD"
            [disabled]="downloads.isBusy(report.id)"
            (pressed)="download(report.id, report.scheduledReportId)"
            >{{ messages.DOWNLOAD }} {{ report.name }}</sl-btn
          >
        }
        @if (errorOf(report.status); as error) {
          <span class="error"><sl-icon iconName="warning-o" />{{ error }}</span>
        }
      </span>
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    .file {
      display: flex;
      align-items: center;
      gap: 0.5rem;
    }
    sl-btn {
      margin-left: -0.625rem;
    }
    .error {
      display: flex;
      align-items: center;
      gap: 0.375rem;
      font: var(--sl-type-body-xs);
      color: var(--sl-error);
      --sl-icon-size: 16px;
    }
  `,
})
export class HistoryTableComponent {
  private readonly calls = injectCallRunner();
  private readonly service = inject(ScheduledReportsHistoryService);

  protected readonly messages = Messages;
  protected readonly errorOf = reportError;
  protected readonly store = inject(ScheduledReportsHistoryStore);
  protected readonly downloads = createBusyRows();
  /**
   * The name must match `#file` in the template, which draws the cells of the last column.
   */
  private readonly file = viewChild.required<TemplateRef<unknown>>('file');

  /**
   * Before the store has a list, this gives an empty array, so the table can read it at any time.
   * The template still tells the two cases apart, because it asks the store: an empty array is
   * truthy, so a loaded but empty history shows the table with its "no results" text.
   */
  private readonly rows = computed(() => this.store.pastReports() ?? []);
  protected readonly table = createLoadedTable<PastReportRecord>(this.rows, {
    idOf: ({ id }) => id,
    limit: 100,
    // This is a function so that `this.file()` is read later than the field initializers. A
    // required view query throws when it is read before the view exists.
    columns: () => [
      {
        key: 'status',
        header: Messages.COL_STATUS,
        type: 'tag',
        customWidth: 104,
        // Each status other than `Success` gets the error label here. The file column adds the
        // specific text that `errorOf` returns.
        accessorFn: ({ status }) =>
          status === PastReportStatus.Success ? Messages.STATUS_SUCCESS : Messages.STATUS_ERROR,
      },
      { key: 'name', header: Messages.COL_NAME, isTitle: true, width: 'flex-medium' },
      { key: 'date', header: Messages.COL_DATE, type: 'date', customWidth: 120, isSummary: true },
      {
        key: 'time',
        header: Messages.COL_TIME,
        type: 'time',
        customWidth: 88,
        isSummary: true,
        // The time comes from the same `date` value as the column before it. Only the column type
        // differs.
        accessorFn: ({ date }) => date,
      },
      { key: 'file', header: Messages.COL_FILE, width: 'flex-medium', template: this.file() },
    ],
  });

  constructor() {
    this.store.getHistoryReports();
  }

  /**
   * This check and `errorOf` are independent, so a row can show the button, the error, both or
   * neither.
   */
  protected isDownloadable(status: PastReportStatus): boolean {
    return DOWNLOADABLE_STATUSES.includes(status);
  }

  protected async download(id: number, scheduledReportId: number): Promise<void> {
    // The second argument is the flag that `ReportActionsService` passes as `isLongJob`. It is
    // derived from the missing schedule: a `scheduledReportId` of 12 gives false, and 0 gives
    // true.
    const save = () => this.service.download(id, !scheduledReportId);
    await this.downloads.run(id, () =>
      this.calls.run(save, { failed: Messages.DOWNLOAD_ERROR, onlyReads: true }),
    );
  }
}
