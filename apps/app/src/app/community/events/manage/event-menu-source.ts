/*
 * Decides who may cancel an event from its content menu, and carries the cancellation out. The
 * entry depends on the permissions and on the author of the content. A click asks for confirmation
 * first and then runs the server call through the call runner. After that call has succeeded, the
 * feeds are told to update, the overlay is closed and a notice appears, in this order.
 */
import { Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import type { ContentMetadata } from '#generated/content_base';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import type { ContentMenuSource } from '#app/community/content/content-kind.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { EventManageMessages as messages } from './event-manage-messages.ts';
import { EventManagementService } from './event-management-service.ts';

/** Adds "Cancel Event" to the menu of an event. */
@Service()
export class EventMenuSource implements ContentMenuSource {
  private readonly alertModal = inject(SystemAlertModalService);
  private readonly auth = inject(AuthInfoService);
  private readonly calls = injectCallRunner();
  private readonly events = inject(ContentEvents);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly service = inject(EventManagementService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  menuEntries({ authorPersonHash, contentHash }: ContentMetadata) {
    const has = (permission: Permission) => this.permissions.hasPermission(permission);
    // The create permission is needed in both cases, then either the right to update the content
    // of others or authorship. For example, an author without CONTENT_EVENT_CREATE gets no entry,
    // even for their own event.
    const isAllowed =
      has(Permission.CONTENT_EVENT_CREATE) &&
      (has(Permission.SORLA_CONTENT_UPDATE_OTHERS) ||
        authorPersonHash === this.auth.authPersonHash());
    return isAllowed
      ? [{ name: messages.CANCEL_EVENT, click: () => void this.cancel(contentHash) }]
      : [];
  }

  private async cancel(contentHash: string): Promise<void> {
    const isConfirmed = await this.alertModal.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading: messages.CANCEL_EVENT,
      message: messages.CANCEL_QUESTION,
      confirmActionBtn: messages.CANCEL_EVENT,
      closeBtn: messages.KEEP_EVENT,
    });
    if (!isConfirmed) return;
    // A rejection skips the steps after it. If the server call fails, the feeds aren't updated and
    // no success is shown, and the runner gets the text for the failure instead.
    const cancel = async () => {
      await this.service.cancelEvent(contentHash);
      this.events.emitContentFeedsUpdate();
      // An open view would still ask for an answer to the event, so close it.
      await closeOverlayOutlet(this.router);
      this.snackBar.success(messages.CANCELLED);
    };
    await this.calls.run(cancel, { failed: messages.CANCEL_FAILED });
  }
}
