/*
 * Opens the disclaimer for a kiosk setting that is already on, waits for a single result and acts
 * on it. Acceptance leads to a success message, and any other outcome saves the setting as false.
 */
import { Injector, Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { KIOSK_SETTING_LABELS, KioskDisclaimerMessages } from './kiosk-disclaimer-messages.ts';
import type { KioskSettingKey } from './kiosk-permissions-service.ts';

@Service()
export class KioskDisclaimerService {
  private readonly calls = injectCallRunner();
  private readonly injector = inject(Injector);
  private readonly settings = inject(SettingService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /**
   * Call it after a kiosk setting was switched on. Unless the user accepts, the setting is switched
   * off again.
   */
  async openDisclaimer(key: KioskSettingKey): Promise<void> {
    // Loaded on demand, because the settings pages import this service eagerly.
    const [{ ModalOverlayService }, { KioskDisclaimerComponent }] = await Promise.all([
      import('#ui/overlay/modal-overlay-service.ts'),
      import('./kiosk-disclaimer-component.ts'),
    ]);
    // The overlay service comes from the injector, because its class is known only after the
    // import, and `inject` can't be called after an `await`.
    const { afterClosed } = this.injector.get(ModalOverlayService).open(KioskDisclaimerComponent);
    // Without the default, `firstValueFrom` would reject if the overlay completed without a value,
    // and the setting would stay on.
    const result = await firstValueFrom(afterClosed, { defaultValue: undefined });
    if (result?.type === ModalOverlayActionType.SUBMIT) {
      this.snackBar.success(KioskDisclaimerMessages.ACTIVATED(KIOSK_SETTING_LABELS[key]));
    } else {
      // Also reached when there is no result at all.
      await this.calls.run(() => this.settings.updateSetting(key, false), {
        failed: KioskDisclaimerMessages.SWITCH_OFF_FAILED,
      });
    }
  }
}
