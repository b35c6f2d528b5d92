/*
 * Tells why a roster sync is waiting and lets somebody with the account permission start it. The
 * cached reason in syncError is shared by its readers and by handleViewError(), which checks the
 * permission, asks in a modal, reads the state again and then triggers the sync. Every early
 * return before the trigger leaves the sync as it was.
 */
import { Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { Permission } from '#domain/role';
import { SisSyncErrorType } from '#domain/sis';
import { isEnumValue } from '#domain/type';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SystemAlertSnackBarService } from '#ui/alert';
import {
  SystemAlertCloseEventType,
  SystemAlertModalService,
  SystemAlertModalType,
} from '#ui/alert-modal';
import { grpcClient } from '#wire/client';
import { CacheKey, CacheService } from '../core/cache/index.ts';
import { withReason } from '../core/failure/index.ts';
import { PermissionsService } from '../session/index.ts';
import { SisSyncAlertMessages, SisSyncAlerts } from './sis-sync-alerts.ts';

/** A sync that was held back until an owner decides. */
@Service()
export class RosterService {
  private readonly client = grpcClient(SorlaManager);
  private readonly modals = inject(SystemAlertModalService);
  private readonly permissions = inject(PermissionsService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /** Why the last sync of the current Sorla waits, if it does. */
  readonly syncError = inject(CacheService).create(
    CacheKey.SIS_SYNC_ERROR,
    async () => {
      const { error } = await this.client.getSISErrorDetails({});
      // A value outside the enum counts as no error, so only known reasons reach the lookup in
      // SisSyncAlerts.
      return isEnumValue(SisSyncErrorType, error) ? error : undefined;
    },
    { ttl: 480 },
  );

  /**
   * Lets the owner decide. Meanwhile the Sorla may change, here or in another tab, or somebody else may
   * decide: what is approved is what was asked, and only once.
   */
  async handleViewError(): Promise<void> {
    try {
      if (!this.permissions.hasPermission(Permission.SORLA_ACCOUNT_MANAGE)) {
        this.snackBar.warning(SisSyncAlertMessages.NO_PERMISSION);
        return;
      }
      // Kept so that it can be compared with a second read after the modal.
      const asked = await this.readWaiting();
      if (!asked.error) {
        this.snackBar.default(SisSyncAlertMessages.NOTHING_WAITS);
        return;
      }
      const { title, description, success } = SisSyncAlerts[asked.error];
      const modal = await this.modals.open({
        modalType: SystemAlertModalType.WARNING,
        heading: title,
        message: description,
        confirmActionBtn: SisSyncAlertMessages.PROCEED,
        closeBtn: SisSyncAlertMessages.SKIP,
      });
      const answer = await firstValueFrom(modal.closed);
      // Closing the modal in another way, or without a result, ends here without a message.
      if (answer?.type !== SystemAlertCloseEventType.CONFIRM) return;

      const present = await this.readWaiting();
      // The hash matters too: after a switch the same error may wait in another Sorla, and the
      // owner wasn't asked about that one.
      if (present.error !== asked.error || present.sorlaHash !== asked.sorlaHash) {
        this.snackBar.warning(SisSyncAlertMessages.NOTHING_WAITS);
        return;
      }
      await this.client.triggerSISSync({ massDelete: true });
      // Reached only when the trigger succeeded. If it fails, the catch block reports it and this
      // step is skipped.
      this.syncError.clear();
      this.snackBar.success(success);
    } catch (error) {
      console.error('[RosterService]', error);
      this.snackBar.error(withReason(SisSyncAlertMessages.FAILED, error));
    }
  }

  private async readWaiting() {
    // Both reads run at once. If either fails, handleViewError() catches it before anything is
    // triggered.
    const [error, { sorla }] = await Promise.all([
      this.syncError.revalidate(),
      this.client.readUserSorla({}),
    ]);
    return { error, sorlaHash: sorla?.hash?.value };
  }
}
