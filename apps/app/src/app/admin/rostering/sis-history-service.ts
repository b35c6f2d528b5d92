/*
 * Fetches the sync logs from the backend and opens the files that a sync has read. A failed log
 * request rejects to the caller, whereas a failed download is caught and shown here.
 */
import { Service, inject } from '@angular/core';
import { SorlaManager } from '#generated/services/sorla_manager';
import { FileStorage } from '#platform/file-storage/file-storage.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AppCountryService } from '#app/core/config/app-country-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { SisHistoryMessages } from './sis-history-messages.ts';

/** The past syncs of the current Sorla, the newest first, with the files that they have read. */
@Service()
export class SisHistoryService {
  private readonly client = grpcClient(SorlaManager);
  private readonly country = inject(AppCountryService);
  private readonly files = inject(FileStorage);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly failures = inject(FailureService);

  async getSISSync() {
    return (await this.client.getSISSync({})).logs;
  }

  async getSISUnifiedSync() {
    return (await this.client.getSISUnifiedSync({})).logs;
  }

  /**
   * An empty path, as in a log entry without a file link, is ignored.
   */
  async getDownload(path: string): Promise<void> {
    if (!path) return;
    try {
      // Not awaited here: the link opener gets the result as it is. Awaiting the opener inside the
      // try brings its rejection to the catch.
      const address = this.files.getDownloadUrl(this.country.idBucket(), path);
      await this.linkOpener.openFileWhenKnown(address);
    } catch (error) {
      this.failures.show(SisHistoryMessages.DOWNLOAD_FAILED, error);
    }
  }
}
