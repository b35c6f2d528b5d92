/*
 * Asks the backend for a signed address and a file name, fetches the bytes from that address and
 * saves them on the device as a spreadsheet. An error at any of these steps ends in the same
 * failure message, with a retry that starts again from a new signed address.
 */
import { Service, inject } from '@angular/core';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { saveBytesAsFile } from '#platform/file';
import { FailureService } from '#ui/failure';
import { grpcClient } from '#wire/client';
import { IdUploadResultMessages } from './id-upload-messages.ts';

const WORKBOOK = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/** The workbook of the photos that a bulk upload could not match. */
@Service()
export class ErrorReportService {
  private readonly client = grpcClient(StatsReportManager);
  private readonly failures = inject(FailureService);

  /** Saves it on the user's device. A failure is shown. */
  async downloadErrorReport(id: string): Promise<void> {
    try {
      const { signedUrl, filename } = await this.client.downloadErrorReport({ id });
      const response = await fetch(signedUrl);
      // fetch also resolves for statuses such as 403 or 500, so without this check the body of an
      // error answer would be saved as the workbook.
      if (!response.ok) throw new Error(`The storage answered ${response.status}`);
      saveBytesAsFile(new Blob([await response.arrayBuffer()], { type: WORKBOOK }), filename);
    } catch (error) {
      const retry = () => this.downloadErrorReport(id);
      this.failures.show(IdUploadResultMessages.DOWNLOAD_ERROR, error, retry);
    }
  }
}
