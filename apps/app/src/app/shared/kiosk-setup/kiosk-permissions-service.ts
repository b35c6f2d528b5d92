import { Service, computed, inject } from '@angular/core';
import { AppConfigService } from '#app/core/config';
import { PermissionsService, SorlaFacade } from '#app/session';
import { Permission } from '#domain/role';
import { SorlaSettingKey } from '#domain/setting';

const KIOSK_SETTINGS = [
  SorlaSettingKey.PASS_HALLPASS_KIOSK,
  SorlaSettingKey.CHECKIN_KIOSK,
  SorlaSettingKey.FTM_KIOSK,
] as const;
export type KioskSettingKey = (typeof KIOSK_SETTINGS)[number];

@Service()
export class KioskPermissionsService {
  private readonly config = inject(AppConfigService);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);

  /** Whether this installation offers kiosks at all. */
  readonly isKioskFeatureEnabled = computed(() => this.config.getValue('kioskEnabled'));

  /** Whether the Sorla has switched on a kiosk. A stored value other than `true` does not count. */
  readonly isKioskEnabled = computed(
    () =>
      this.isKioskFeatureEnabled() &&
      KIOSK_SETTINGS.map<unknown>(key => this.sorla.getSetting(key)).includes(true),
  );

  readonly isUserInKioskMode = computed(() =>
    this.permissions.hasPermission(Permission.KIOSK_MANAGE),
  );
}
