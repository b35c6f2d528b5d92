import { Service, computed, inject } from '@angular/core';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';

/** The settings that switch kiosks on, each with the module that its kiosk needs. */
const KIOSK_MODULES = {
  [SorlaSettingKey.PASS_HALLPASS_KIOSK]: ModuleToggleKey.HALLPASS_ENABLED,
  [SorlaSettingKey.CHECKIN_KIOSK]: ModuleToggleKey.CHECKIN_ENABLED,
  [SorlaSettingKey.FTM_KIOSK]: ModuleToggleKey.FLEX_TIME_ENABLED,
} as const;
export type KioskSettingKey = keyof typeof KIOSK_MODULES;
const KIOSK_SETTINGS = Object.keys(KIOSK_MODULES) as KioskSettingKey[];

@Service()
export class KioskPermissionsService {
  private readonly config = inject(AppConfigService);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);

  /** Whether this deployment offers kiosks. */
  readonly isKioskFeatureEnabled = computed(() => this.config.getValue('kioskEnabled'));

  /** Whether the Sorla has switched on at least one kiosk. */
  readonly isKioskEnabled = computed(
    () => this.isKioskFeatureEnabled() && KIOSK_SETTINGS.some(key => this.isSwitchedOn(key)),
  );

  readonly isUserInKioskMode = computed(() =>
    this.permissions.hasPermission(Permission.KIOSK_MANAGE),
  );

  /**
   * Whether the Sorla uses this kiosk and its module. Stored values other than `true` don't count.
   */
  isSwitchedOn(key: KioskSettingKey): boolean {
    const value: unknown = this.sorla.getSetting(key);
    return value === true && this.sorla.getModuleEnabled(KIOSK_MODULES[key]);
  }
}
