import { Service, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SisSyncErrorType } from '#domain/sis/sis-type.ts';
import { isEnumValue } from '#domain/type/enum-value.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RosteringMessages } from './rostering-messages.ts';
import { SisSyncAlertMessages, SisSyncAlerts } from './sis-sync-alerts.ts';

/** Handles syncs that are held back until an owner decides about them. */
@Service()
export class RosterService {
  private readonly client = grpcClient(SorlaManager);
  private readonly modals = inject(SystemAlertModalService);
  private readonly permissions = inject(PermissionsService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly failures = inject(FailureService);

  /** The reason why the last sync of the current Sorla is held back. Undefined if it isn't. */
  readonly syncError = inject(CacheService).create(
    CacheKey.SIS_SYNC_ERROR,
    async () => {
      const { error } = await this.client.getSISErrorDetails({});
      return isEnumValue(SisSyncErrorType, error) ? error : undefined;
    },
    { ttl: 480 },
  );

  /**
   * Lets the owner decide about a sync, in the current Sorla or in the one that a notification
   * names. The backend acts on the Sorla that was opened last, perhaps in another tab, and a
   * colleague may decide at the same time. So after the question, this checks again whether a sync
   * of this Sorla is still held back.
   */
  async handleViewError(sorlaHash = this.sorlaFacade.sorlaInfo()?.hash): Promise<void> {
    try {
      if (!this.permissions.hasPermission(Permission.SORLA_ACCOUNT_MANAGE)) {
        this.snackBar.warning(RosteringMessages.NON_ACCOUNT_MANAGE_MSG);
        return;
      }
      const waiting = await this.readWaiting(sorlaHash);
      if (!waiting) return;
      const { title, description, success } = SisSyncAlerts[waiting];
      const isWanted = await this.modals.choose({
        modalType: SystemAlertModalType.WARNING,
        heading: title,
        message: description,
        confirmActionBtn: SisSyncAlertMessages.PROCEED,
        closeBtn: SisSyncAlertMessages.SKIP,
      });
      if (isWanted === undefined) return;
      if (!isWanted) {
        // The sync stays held back until the next one, but the owner has decided.
        this.syncError.set(undefined);
        return;
      }

      if (!(await this.readWaiting(sorlaHash))) return;
      await this.client.triggerSISSync({ massDelete: true });
      this.syncError.clear();
      this.snackBar.success(success);
    } catch (error) {
      this.failures.show(SisSyncAlertMessages.FAILED, error);
    }
  }

  /**
   * Returns the reason for which a sync is held back now. If there is nothing to decide in this
   * Sorla, shows a message.
   */
  private async readWaiting(sorlaHash: string | undefined): Promise<SisSyncErrorType | undefined> {
    const { sorla } = await expectOk(this.client.readUserSorla({}));
    if (sorla?.hash?.value !== sorlaHash) {
      this.snackBar.warning(SisSyncAlertMessages.OTHER_SORLA);
      return undefined;
    }
    const error = await this.syncError.revalidate();
    if (!error) this.snackBar.default(SisSyncAlertMessages.NOTHING_WAITS);
    return error;
  }
}
