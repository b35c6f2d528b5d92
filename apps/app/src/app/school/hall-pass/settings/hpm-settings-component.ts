/*
 * Presents the school's hall pass settings from the rows in `HPM_SETTING_SECTIONS`, together with
 * a main switch and the lists that give access. Values are read through `SorlaFacade`; this class
 * stores none of them. It decides which rows are visible, whether the user may change the access
 * lists, and what else happens when a row is switched. The kiosk row is the exception in both
 * methods: its visibility comes from a separate service, and switching it on opens a disclaimer.
 */
import { Component, computed, inject } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { KioskDisclaimerService } from '#app/shared/kiosk-setup/kiosk-disclaimer-service.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { SettingNumberTextboxComponent } from '#app/shared/sorla/components/setting-number-textbox-component.ts';
import { SettingSelectComponent } from '#app/shared/sorla/components/setting-select-component.ts';
import { SettingToggleComponent } from '#app/shared/sorla/components/setting-toggle-component.ts';
import { SettingsPageComponent } from '#app/shared/sorla/components/settings-page-component.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { EndHallPassOptions } from '../end-hall-pass-options.ts';
import { HPM_SETTING_SECTIONS, type SettingRow } from './hpm-setting-sections.ts';
import { HpmSettingsMessages } from './hpm-settings-messages.ts';

const { PASS_HALLPASS_ENABLE, PASS_HALLPASS_KIOSK } = SorlaSettingKey;

/** The school's rules for hall passes. Each row saves at once. */
@Component({
  selector: 'sl-hpm-settings',
  imports: [
    MembershipListTableComponent,
    SettingGroupComponent,
    SettingNumberTextboxComponent,
    SettingSelectComponent,
    SettingToggleComponent,
    SettingsPageComponent,
    SlIconComponent,
  ],
  templateUrl: './hpm-settings-component.html',
  styles: `
    .main-switch {
      display: grid;
      grid-template-columns: auto 1fr;
      align-items: center;
      gap: 0.875rem;
      --sl-type-body-sm: var(--sl-type-header-sm);
    }
  `,
})
export class HpmSettingsComponent {
  private readonly disclaimer = inject(KioskDisclaimerService);
  private readonly kiosk = inject(KioskPermissionsService);
  private readonly permissions = inject(PermissionsService);
  private readonly sorla = inject(SorlaFacade);
  /**
   * Not private, unlike the services above, so that the template can reach it.
   */
  protected readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly messages = HpmSettingsMessages;
  protected readonly sections = HPM_SETTING_SECTIONS;
  protected readonly endPassOptions = EndHallPassOptions;
  /**
   * The two lists whose members get access to hall pass functions; `mayGrantRights` tells whether
   * the user may change them.
   */
  protected readonly listTypes = [
    MembershipListType.HALL_PASS_MANAGER,
    MembershipListType.HP_REPORT_VIEWER,
  ];

  /**
   * The main switch for hall passes, read from the same settings as the rows.
   */
  protected readonly isEnabled = computed(() => this.sorla.getSetting(PASS_HALLPASS_ENABLE));
  /** The access lists grant rights, so members of the managers' list may not change them. */
  protected readonly mayGrantRights = computed(() =>
    this.permissions.hasPermission(Permission.SORLA_PEOPLE_MANAGE),
  );

  /**
   * A row without a parent is always shown, apart from the kiosk row. Any other row follows its
   * parent's current value: `PASS_RECENTLY_ENDED_FILTER` appears while `PASS_SHOW_RECENTLY_ENDED`
   * is on. The parent's own visibility is not considered.
   */
  protected isShown({ setting, parent }: SettingRow): boolean {
    // Checked first because the kiosk row has no parent, so the general rule below would show it
    // even where the kiosk feature is not enabled.
    if (setting === PASS_HALLPASS_KIOSK) return this.kiosk.isKioskFeatureEnabled();
    return !parent || this.sorla.getSetting(parent);
  }

  /**
   * Does not save anything itself. Only switching the kiosk on has a further effect; switching it
   * off, or switching any other row, does nothing here. The disclaimer is not awaited, so the
   * caller gets control back while it is still open.
   */
  protected onSwitched({ setting }: SettingRow, isOn: boolean): void {
    if (setting === PASS_HALLPASS_KIOSK && isOn) void this.disclaimer.openDisclaimer(setting);
  }
}
