import { Service, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { KioskStorage } from '#app/shared/kiosk-setup/kiosk-storage.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { KIOSK_ROOT, KioskCategory } from './kiosk-category.ts';
import { KioskMessages as Messages } from './kiosk-messages.ts';

// prettier-ignore
const CATEGORY_OPTIONS = [
  { value: KioskCategory.HALLPASS, label: Messages.CATEGORY_HALL_PASS, icon: 'sl-hallpass-menu', settings: ['PASS_HALLPASS_KIOSK'] },
  { value: KioskCategory.CHECKIN, label: Messages.CATEGORY_CHECK_IN, icon: 'sl-checkin-menu', settings: ['CHECKIN_KIOSK', 'FTM_KIOSK'] },
] as const;

/** Moves the device between the choice of a category, its setup and the students' steps. */
@Service()
export class KioskService {
  private readonly auth = inject(AuthService);
  private readonly kiosks = inject(KioskPermissionsService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly storage = inject(KioskStorage);

  readonly categoryOptions = computed(() =>
    CATEGORY_OPTIONS.filter(({ settings }) => settings.some(key => this.kiosks.isSwitchedOn(key))),
  );
  readonly selectedCategory = computed(() => this.storage.get().selectedCategory ?? null);
  readonly isKioskMode = computed(() => !!this.storage.get().isKioskMode);
  /** While staff enter the PIN, keys don't count as a scan. */
  readonly isAskingForPin = signal(false);
  /** Emits when a scan begins while another step, a dialog or the menu has the focus. */
  readonly scanStarted = new Subject<void>();

  async setCategory(category: string | null): Promise<void> {
    this.storage.set({ selectedCategory: category });
    await this.router.navigate(category ? [KIOSK_ROOT, category] : [KIOSK_ROOT]);
  }

  start(selectedCategory: KioskCategory, offerKeys: readonly string[]): void {
    this.storage.set({ isKioskMode: true, selectedCategory, offerKeys });
  }

  setPreference(key: 'audioEnabled' | 'hallPassTableEnabled', isOn: boolean): void {
    this.storage.set({ [key]: isOn });
    this.snackBar.success(
      isOn ? Messages.SETTING_ENABLED_MESSAGE : Messages.SETTING_DISABLED_MESSAGE,
    );
  }

  /** Returns to the setup of the same category. */
  async editKiosk(): Promise<void> {
    const category = this.selectedCategory();
    this.storage.clear();
    await this.setCategory(category);
  }

  /** Returns to the choice of a category. */
  async resetKiosk(): Promise<void> {
    this.storage.clear();
    await this.setCategory(null);
  }

  async logout(): Promise<void> {
    if (await this.auth.logoutOnceSaved('/landing/kiosk-login')) this.storage.clear();
  }
}
