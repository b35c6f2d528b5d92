/*
 * Opens the report editor for other code, and offers report files for download when the URL names
 * them. `scheduleReport` turns the type and filter of a report page into prepopulated fields,
 * opens the editor through `openModal`, and links to the list once a report is created.
 * `captureDownloadReportAction` takes the file IDs out of the URL and passes each to `offerFile`,
 * which asks the user before it downloads. The two paths share the injected services but no state
 * of their own.
 */
import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { ReportType } from '#domain/report/report-type.ts';
import { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';
import type { ScheduledReportRecord } from '#domain/scheduled-report/scheduled-report-mappers.ts';
import { SorlaManagerRoutes } from '#domain/sorla/sorla-manager-routes.ts';
import { isEnumValue } from '#domain/type/enum-value.ts';
import { ScheduledReportsHistoryService } from '#app/shared/reports/scheduled-reports-history-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import type { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { ReportsEditComponent } from './editor/reports-edit-component.ts';
import { type ReportFilter, offeredFilter } from './report-types.ts';
import {
  DownloadReportMessages as Download,
  ScheduledReportsMessages as Messages,
} from './scheduled-reports-messages.ts';

/** The data with which the editor opens. Without an ID, it creates a report. */
export interface ReportEditorData {
  readonly id?: number;
  readonly prepopulatedFields?: {
    readonly reportType: ScheduledReportType;
    readonly filters: ReportFilter;
  };
}

/** The record, under the key for what happened to it. */
export interface ReportEditorResult {
  readonly created?: ScheduledReportRecord;
  readonly updated?: ScheduledReportRecord;
  /**
   * This is the ID alone, which is enough to remove the row from the list.
   */
  readonly deleted?: number;
}

/** Opens the editor of scheduled reports, and offers the files that a URL names. */
@Service()
export class ReportActionsService {
  private readonly failures = inject(FailureService);
  private readonly history = inject(ScheduledReportsHistoryService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /**
   * The editor stays open when the user navigates. Nothing here handles its result, so a caller
   * that shows the list must subscribe to `afterClosed` and update the store itself.
   */
  openModal(data: ReportEditorData): ModalOverlayRef<ReportEditorResult> {
    return this.overlays.open(ReportsEditComponent, { data, disposeOnNavigation: false });
  }

  /**
   * Opens the editor with the report and filter of a report page. A report that can't be scheduled
   * becomes the behavior history.
   */
  scheduleReport(type: ReportType, filter: object): void {
    const reportType = isEnumValue(ScheduledReportType, type)
      ? type
      : ScheduledReportType.PBIS_HISTORY;
    // The filter is reduced for the type that was chosen above, not for the one passed in, so a
    // fallback also drops the keys that the behavior history doesn't offer. For example, `{ types:
    // ['a'], grades: [], role: 'x' }` becomes `{ types: ['a'] }`: `grades` is empty and `role`
    // isn't offered.
    const filters = offeredFilter(reportType, filter as ReportFilter);
    const editor = this.openModal({ prepopulatedFields: { reportType, filters } });
    editor.afterClosed.subscribe(result => {
      // Closing the editor in another way ends here without a message.
      if (result.type !== ModalOverlayActionType.CREATE) return;
      const page = ['/', SorlaManagerRoutes.ROOT, SorlaManagerRoutes.SCHEDULED_REPORTS];
      this.snackBar.open({
        type: 'success',
        message: Messages.SCHEDULED_REPORT_CREATED_SUCCESS,
        action: {
          label: Messages.SCHEDULED_REPORT_CREATED_BTN,
          onClick: () => void this.router.navigate(page),
        },
      });
    });
  }

  /**
   * Offers a file whose ID is in the URL. It first removes the ID, so that a reload doesn't ask
   * again.
   */
  async captureDownloadReportAction(): Promise<void> {
    // The IDs must be read before the navigation below, which removes them from the URL.
    const { queryParams } = this.router.parseUrl(this.router.url);
    const { downloadPastReport, downloadLongJobReport } = queryParams;
    // With `merge`, a null removes its own parameter and the others stay. `replaceUrl` adds no
    // history entry, so the Back button doesn't return to the URL with the ID. The navigation also
    // ends on a URL that `ReportLinkService` no longer matches, so it doesn't start this method
    // again.
    await this.router.navigate([], {
      queryParams: { downloadPastReport: null, downloadLongJobReport: null },
      queryParamsHandling: 'merge',
      replaceUrl: true,
    });
    // An absent parameter leaves `undefined` in the array, which `Promise.all` accepts as a
    // finished value. If both are present, both files are offered at the same time.
    await Promise.all([
      downloadPastReport && this.offerFile(Number(downloadPastReport), false),
      downloadLongJobReport && this.offerFile(Number(downloadLongJobReport), true),
    ]);
  }

  /**
   * The file's record is loaded first, because the question contains its name. Errors from
   * loading, asking and downloading all end in the same `catch`, so a failure with one file
   * doesn't reject the `Promise.all` that waits for both.
   */
  private async offerFile(id: number, isLongJob: boolean): Promise<void> {
    try {
      const { name } = await this.history.get(id);
      const isWanted = await this.modals.confirm({
        modalType: SystemAlertModalType.SUCCESS,
        heading: isLongJob ? Download.DOWNLOAD_REPORT_TITLE : Download.DOWNLOAD_PAST_REPORT_TITLE,
        message: isLongJob ? Download.EXPORT_AVAILABLE(name) : Download.DOWNLOAD_QUESTION(name),
        closeBtn: Download.DOWNLOAD_REPORT_CLOSE_BTN,
        confirmActionBtn: Download.DOWNLOAD_REPORT_DOWNLOAD_BTN,
      });
      if (isWanted) await this.history.download(id, isLongJob);
    } catch (error) {
      // The callback starts from the beginning, so the record is loaded and the user is asked
      // again.
      this.failures.show(Download.DOWNLOAD_REPORT_ERROR, error, () =>
        this.offerFile(id, isLongJob),
      );
    }
  }
}
