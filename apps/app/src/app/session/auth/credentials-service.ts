import { Service, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import {
  MobileAccountManager,
  type SavedCredentials,
} from '#platform/keychain/mobile-account-manager.ts';
import { SystemAlertCloseEventType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SessionMessages } from '#app/session/session-messages.ts';

/**
 * Offers to remember the address and password on iOS, where people would otherwise type them again
 * and again.
 */
@Service()
export class CredentialsService {
  private readonly accounts = inject(MobileAccountManager);
  private readonly modal = inject(SystemAlertModalService);
  private readonly router = inject(Router);
  private readonly runtime = inject(AppRuntimeService);

  /** Asks on the first page after the sign-in. Callers don't have to wait for the answer. */
  async offerToRemember(credentials: SavedCredentials): Promise<void> {
    if (!this.runtime.isNativeApp('ios')) return;
    await firstValueFrom(this.router.events.pipe(filter(event => event instanceof NavigationEnd)));
    const dialog = await this.modal.open({
      heading: SessionMessages.REMEMBER,
      confirmActionBtn: SessionMessages.REMEMBER_BTN,
      closeBtn: SessionMessages.FORGET_BTN,
      // Otherwise it would close with a page that only greets the user and then opens the next one.
      isUnasked: true,
    });
    const answer = await firstValueFrom(dialog.closed);
    if (answer?.type === SystemAlertCloseEventType.CONFIRM) {
      await this.accounts.saveCredentials(credentials);
    } else if (answer?.type === SystemAlertCloseEventType.CLOSE) {
      await this.accounts.removeCredentials();
    }
  }
}
