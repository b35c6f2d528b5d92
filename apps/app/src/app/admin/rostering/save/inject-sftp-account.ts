import { inject, signal } from '@angular/core';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RosteringOutcomes, SftpAccountQuestion } from '../rostering-messages.ts';

type Credentials = Readonly<Record<'host' | 'username' | 'password', string>>;

/**
 * The account with which the SIS uploads its files. The first save of the SFTP settings creates it.
 * Settings can be stored without one, because that save was interrupted or the user wanted only to
 * save them. The backend doesn't tell, so the device remembers it until there is an account.
 */
export function injectSftpAccount() {
  const client = grpcClient(SorlaManager);
  const failures = inject(FailureService);
  const modals = inject(SystemAlertModalService);
  const snackBar = inject(SystemAlertSnackBarService);
  const sorla = inject(SorlaFacade);
  const storage = inject(UserStorage);
  const missingKey = () => `missing-sftp-account:${sorla.sorlaInfo()?.hash}`;
  /** The backend sends them only once. */
  const credentials = signal<Credentials | undefined>(undefined);

  return {
    credentials: credentials.asReadonly(),

    /**
     * Resolves to whether a save has to create the account, and to undefined if the user doesn't want
     * to save after all.
     */
    async isNeeded(hasSettings: boolean): Promise<boolean | undefined> {
      if (hasSettings) {
        return !!(await storage.getItem(missingKey())) && modals.choose(SftpAccountQuestion);
      }
      await storage.setItem(missingKey(), true);
      return true;
    },

    /** Resolves to whether there is an account now. Shows a failure itself. */
    async create(): Promise<boolean> {
      try {
        const { host, username, password } = await client.generateSorlaSFTPGoUser({});
        credentials.set({ host, username, password });
        await storage.removeItem(missingKey());
        return true;
      } catch (error) {
        failures.report(error);
        snackBar.error(RosteringOutcomes.SFTP_FAILED + (error as Error).message);
        return false;
      }
    },

    /** Call this once the settings were deleted. The next save creates another account. */
    async forget(): Promise<void> {
      await storage.removeItem(missingKey());
      credentials.set(undefined);
    },
  };
}
