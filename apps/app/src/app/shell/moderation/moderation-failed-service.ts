import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { GROUPS_CHANGED } from '#domain/group/group-constants.ts';
import { Permission } from '#domain/role/permission.ts';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { type FailedModeration, describeModeration } from './failed-moderation.ts';
import {
  type ModerationFailedAnswer,
  ModerationFailedComponent,
  type ModerationFailedData,
} from './moderation-failed-component.ts';
import { ModerationFailedMessages as messages } from './moderation-failed-messages.ts';

/** The lists that show reported or blocked content. */
export const REPORT_RELATED_STREAMS = [
  'HomeFeed',
  'GalleryFeed',
  'SorlaReportFeed',
  'SorlaGlobalReportFeed',
  'SorlaModerationFeed',
  'SorlaGlobalModerationFeed',
];

/** Handles content that the automatic moderation has blocked. */
@Service()
export class ModerationFailedService {
  private readonly alertModal = inject(SystemAlertModalService);
  private readonly analytics = inject(AnalyticsService);
  private readonly client = grpcClient(ContentReportManager);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly host = inject(OverlayHost);
  private readonly permissions = inject(PermissionsService);
  private readonly root = inject(RootService);
  private readonly streams = inject(StreamManager);
  private readonly successDialog = inject(SlSuccessDialogService);

  /**
   * Shows the reasons to the author, who can return to the content if `canEdit` is set. Resolves to
   * the author's choice, or to undefined if publishing was cancelled or failed.
   */
  async show(
    failure: FailedModeration,
    { canEdit = false } = {},
  ): Promise<ModerationFailedAnswer | undefined> {
    const dialog = this.host.openDialog<ModerationFailedAnswer, ModerationFailedData>(
      ModerationFailedComponent,
      {
        role: 'alertdialog',
        data: {
          lines: describeModeration(failure),
          canPublish:
            !!(failure.contextHash || failure.galleryPhotoUuid) &&
            this.permissions.hasPermission(Permission.CONTENT_MODERATION_OVERRIDE),
          canEdit,
        },
        // The composer closes at the same time, which must not close this dialog.
        closeOnNavigation: false,
        disableClose: true,
      },
    );
    const answer = await firstValueFrom(dialog.closed);
    if (answer !== 'publish') return answer;
    return (await this.overrideAI(failure)) ? answer : undefined;
  }

  /** Publishes blocked content after a confirmation. */
  async overrideAI(failure: FailedModeration): Promise<boolean> {
    const isConfirmed = await this.alertModal.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: messages.CONFIRM_TITLE,
      message: messages.CONFIRM_BODY,
      confirmActionBtn: messages.CONFIRM,
      closeBtn: messages.CANCEL,
    });
    if (!isConfirmed) return false;

    const { contentHash = '', contextHash = '', galleryPhotoUuid = '' } = failure;
    try {
      await this.root.addLoadingPromise(
        this.saves.add(
          expectOk(this.client.override({ contentHash, contextHash, galleryPhotoUuid })),
        ),
      );
    } catch (error) {
      this.failures.show(unlessTooLate(messages.PUBLISH_FAILED, messages.OUTDATED)(error), error);
      return false;
    }
    this.successDialog.open({
      text: failure.isScheduled ? messages.SCHEDULED : messages.PUBLISHED,
    });
    void this.streams.restartStreams([...REPORT_RELATED_STREAMS, GROUPS_CHANGED]);
    this.analytics.sendOverrideBlockEvent();
    return true;
  }
}
