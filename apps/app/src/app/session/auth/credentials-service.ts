import { Service, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { AppRuntimeService } from '#platform/device';
import { MobileAccountManager, type SavedCredentials } from '#platform/keychain';
import { SystemAlertCloseEventType, SystemAlertModalService } from '#ui/alert-modal';
import { SessionMessages } from '#app/session';

/** Offers to remember address and password on iOS, where people would type them again and again. */
@Service()
export class CredentialsService {
  private readonly accounts = inject(MobileAccountManager);
  private readonly modal = inject(SystemAlertModalService);
  private readonly router = inject(Router);
  private readonly runtime = inject(AppRuntimeService);

  /** Asks on the first page after the sign-in. Nobody waits for the answer. */
  async offerToRemember(credentials: SavedCredentials): Promise<void> {
    if (!this.runtime.isNativeApp('ios')) return;
    await firstValueFrom(this.router.events.pipe(filter(event => event instanceof NavigationEnd)));
    const dialog = await this.modal.open({
      heading: SessionMessages.REMEMBER,
      confirmActionBtn: SessionMessages.REMEMBER_BTN,
      closeBtn: SessionMessages.FORGET_BTN,
    });
    const answer = await firstValueFrom(dialog.closed);
    if (answer?.type === SystemAlertCloseEventType.CONFIRM) {
      await this.accounts.saveCredentials(credentials);
    } else if (answer?.type === SystemAlertCloseEventType.CLOSE) {
      await this.accounts.removeCredentials();
    }
  }
}
