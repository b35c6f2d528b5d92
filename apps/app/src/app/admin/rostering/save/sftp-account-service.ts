import { Service, inject, signal } from '@angular/core';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RosteringOutcomes, SftpAccountQuestion } from '../rostering-messages.ts';

/**
 * The account with which the SIS uploads its files. The first save of the SFTP settings creates it.
 * Settings can be stored without one, because that save was interrupted or the user wanted only to
 * save them. The backend doesn't tell, so the device remembers it until there is an account.
 */
@Service({ autoProvided: false })
export class SftpAccountService {
  private readonly client = grpcClient(SorlaManager);
  private readonly failures = inject(FailureService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly sorla = inject(SorlaFacade);
  private readonly storage = inject(UserStorage);

  /** The backend sends them only once. */
  readonly credentials = signal<
    Readonly<Record<'host' | 'username' | 'password', string>> | undefined
  >(undefined);

  /**
   * Resolves to whether a save has to create the account, and to undefined if the user doesn't want
   * to save after all.
   */
  async isNeeded(hasSettings: boolean): Promise<boolean | undefined> {
    if (hasSettings) {
      return (
        !!(await this.storage.getItem(this.missingKey())) && this.modals.choose(SftpAccountQuestion)
      );
    }
    await this.storage.setItem(this.missingKey(), true);
    return true;
  }

  /** Resolves to whether there is an account now. Shows a failure itself. */
  async create(): Promise<boolean> {
    try {
      const { host, username, password } = await this.client.generateSorlaSFTPGoUser({});
      this.credentials.set({ host, username, password });
    } catch (error) {
      this.failures.report(error);
      this.snackBar.error(RosteringOutcomes.SFTP_FAILED + (error as Error).message);
      return false;
    }
    await this.storage.removeItem(this.missingKey());
    return true;
  }

  /** Call this once the settings were deleted. The next save creates another account. */
  async forget(): Promise<void> {
    await this.storage.removeItem(this.missingKey());
    this.credentials.set(undefined);
  }

  private missingKey(): string {
    return `missing-sftp-account:${this.sorla.sorlaInfo()?.hash}`;
  }
}
