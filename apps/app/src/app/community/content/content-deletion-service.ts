import { Service, inject } from '@angular/core';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { ContentMessages as messages } from './content-messages.ts';
import { ContentReportService } from './content-report-service.ts';

@Service()
export class ContentDeletionService {
  private readonly alertModal = inject(SystemAlertModalService);
  private readonly client = grpcClient(ContentCleanup);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly reports = inject(ContentReportService);
  private readonly root = inject(RootService);

  /**
   * Deletes content or a comment after a confirmation. `onDeleted` also runs after a successful
   * "Try again".
   */
  async confirmDelete(contextHash: string, onDeleted: () => void): Promise<void> {
    const isConfirmed = await this.alertModal.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: messages.DELETE_QUESTION,
      confirmActionBtn: messages.DELETE,
      closeBtn: messages.CANCEL,
    });
    if (isConfirmed) await this.delete(contextHash, onDeleted);
  }

  private async delete(contextHash: string, onDeleted: () => void): Promise<void> {
    try {
      const query = { case: 'contentContextHash', value: contextHash } as const;
      await this.root.addLoadingPromise(this.saves.add(this.client.delete({ query })));
    } catch (error) {
      this.failures.show(messages.DELETE_FAILED, error, () => this.delete(contextHash, onDeleted));
      return;
    }
    if (this.reports.isReported({ contextHash })) {
      this.reports.setReportedUgc({ contextHash }, true);
      this.reports.restartReportRelatedStreams();
    }
    onDeleted();
  }
}
