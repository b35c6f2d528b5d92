import { DOCUMENT, Service, inject } from '@angular/core';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { PastReportStatus } from '#domain/report/past-report-status.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';
import type { DownloadPastReportResponse, PastReport } from '#generated/scheduled_report';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { saveBytesAsFile } from '#platform/file/save-bytes-as-file.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';

const WORKBOOK = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/** The result of a scheduled run or a long export: a file or a failure. */
export interface PastReportRecord {
  readonly id: number;
  readonly name: string;
  readonly date: Date | undefined;
  readonly status: PastReportStatus;
  /** 0 for a long export. */
  readonly scheduledReportId: number;
}

const toRecord = ({ id, name, date, status, scheduledReportId }: PastReport): PastReportRecord => ({
  id,
  name,
  scheduledReportId,
  date: date && fromDateTime(date),
  status: toEnumValue(PastReportStatus, status, PastReportStatus.Error),
});

/**
 * The files that the backend has produced. Failed calls reject, and the caller shows the failure.
 */
@Service()
export class ScheduledReportsHistoryService {
  private readonly client = grpcClient(StatsReportManager);
  private readonly document = inject(DOCUMENT);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly runtime = inject(AppRuntimeService);

  async getAll(): Promise<PastReportRecord[]> {
    return (await this.client.listPastReports({})).pastReports.map(toRecord);
  }

  async get(id: number): Promise<PastReportRecord> {
    return toRecord((await this.client.getPastReport({ id })).pastReport!);
  }

  /** Saves the file on the user's device. */
  async download(id: number, isLongJobReport = false): Promise<void> {
    await this.save(await this.client.downloadPastReport({ id, isLongJobReport }));
  }

  /** Downloads the report of the photos that a bulk upload could not match. */
  async downloadErrorReport(id: string): Promise<void> {
    await this.save(await this.client.downloadErrorReport({ id }));
  }

  private async save({ signedUrl, filename }: DownloadPastReportResponse): Promise<void> {
    // A web view can't save downloads, so the phone's browser gets the file.
    if (this.runtime.isNativeApp()) {
      this.linkOpener.openFile(new URL(signedUrl, this.document.baseURI).href);
      return;
    }
    const response = await fetch(signedUrl);
    if (!response.ok) throw new Error(`The storage answered ${response.status}`);
    saveBytesAsFile(new Blob([await response.arrayBuffer()], { type: WORKBOOK }), filename);
  }
}
