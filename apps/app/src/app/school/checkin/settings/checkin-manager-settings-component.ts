/*
 * Shows the check-in settings in two parts, each behind its own condition. The kiosk switch
 * depends on the kiosk feature, and the table of check-in membership lists depends on a permission
 * of the signed-in person. The switch is tied to its setting by a key, and turning it on also
 * opens a disclaimer for that same key.
 */
import { Component, computed, inject } from '@angular/core';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { KioskDisclaimerService } from '#app/shared/kiosk-setup/kiosk-disclaimer-service.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { SettingToggleComponent } from '#app/shared/sorla/components/setting-toggle-component.ts';
import { SettingsPageComponent } from '#app/shared/sorla/components/settings-page-component.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { CheckinManagerMessages } from '../checkin-messages.ts';

@Component({
  selector: 'sl-checkin-manager-settings',
  imports: [
    MembershipListTableComponent,
    SettingGroupComponent,
    SettingToggleComponent,
    SettingsPageComponent,
  ],
  template: `
    <sl-settings-page>
      @if (hasKiosks()) {
        <sl-setting-group [heading]="messages.SUBHEADING_CHECK_IN_TITLE">
          <sl-setting-toggle
            setting="CHECKIN_KIOSK"
            [label]="messages.SETTING_ENABLE_KIOSK"
            (valueChange)="onKioskSwitched($event)"
          />
        </sl-setting-group>
      }
      @if (mayGrantRights()) {
        <sl-membership-list-table hideHeader autoCreate [types]="listTypes" />
      }
    </sl-settings-page>
  `,
})
export class CheckinManagerSettingsComponent {
  private readonly disclaimer = inject(KioskDisclaimerService);
  private readonly permissions = inject(PermissionsService);

  protected readonly messages = CheckinManagerMessages;
  /**
   * Holds the function itself, not its result, so the template asks again whenever it is checked.
   */
  protected readonly hasKiosks = inject(KioskPermissionsService).isKioskFeatureEnabled;
  /**
   * One array for the life of the component, so the table's input keeps the same reference.
   */
  protected readonly listTypes = [
    MembershipListType.CHECKIN_MANAGER,
    MembershipListType.CHECKIN_REPORT_VIEWER,
  ];
  /**
   * Without this permission the whole table is left out, not just its editing actions.
   */
  protected readonly mayGrantRights = computed(() =>
    this.permissions.hasPermission(Permission.SORLA_PEOPLE_MANAGE),
  );

  protected onKioskSwitched(isOn: boolean): void {
    // Switching off needs no disclaimer. Nothing here waits for the dialog or uses its result.
    if (isOn) void this.disclaimer.openDisclaimer('CHECKIN_KIOSK');
  }
}
