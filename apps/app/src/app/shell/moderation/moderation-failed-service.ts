import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { GROUPS_CHANGED } from '#domain/group';
import { Permission } from '#domain/role';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { SystemAlertModalService, SystemAlertModalType } from '#ui/alert-modal';
import { FailureService } from '#ui/failure';
import { OverlayHost } from '#ui/layer';
import { StreamManager } from '#ui/stream-manager';
import { SlSuccessDialogService } from '#ui/success';
import { grpcClient } from '#wire/client';
import { expectOk } from '#wire/status';
import { AnalyticsService } from '#app/core/analytics';
import { RootService } from '#app/core/loading';
import { PermissionsService } from '#app/session';
import { type FailedModeration, describeModeration } from './failed-moderation.ts';
import {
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

/** What happens to content that the automatic moderation has blocked. */
@Service()
export class ModerationFailedService {
  private readonly alertModal = inject(SystemAlertModalService);
  private readonly analytics = inject(AnalyticsService);
  private readonly client = grpcClient(ContentReportManager);
  private readonly failures = inject(FailureService);
  private readonly host = inject(OverlayHost);
  private readonly permissions = inject(PermissionsService);
  private readonly root = inject(RootService);
  private readonly streams = inject(StreamManager);
  private readonly successDialog = inject(SlSuccessDialogService);

  /** Tells the author. Answers true once the content is published nevertheless. */
  async show(failure: FailedModeration): Promise<boolean> {
    const dialog = this.host.openDialog<boolean, ModerationFailedData>(ModerationFailedComponent, {
      role: 'alertdialog',
      data: {
        lines: describeModeration(failure),
        canPublish:
          !!(failure.contextHash || failure.galleryPhotoUuid) &&
          this.permissions.hasPermission(Permission.CONTENT_MODERATION_OVERRIDE),
      },
      // The composer closes meanwhile.
      closeOnNavigation: false,
      disableClose: true,
    });
    return !!(await firstValueFrom(dialog.closed)) && this.overrideAI(failure);
  }

  /** Publishes blocked content, once that is confirmed. */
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
        expectOk(this.client.override({ contentHash, contextHash, galleryPhotoUuid })),
      );
    } catch (error) {
      this.failures.show(messages.PUBLISH_FAILED, error);
      return false;
    }
    this.successDialog.open({ text: messages.PUBLISHED });
    void this.streams.restartStreams([...REPORT_RELATED_STREAMS, GROUPS_CHANGED]);
    this.analytics.sendOverrideBlockEvent();
    return true;
  }
}
