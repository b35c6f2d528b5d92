import { Component, computed, inject, linkedSignal, resource } from '@angular/core';
import { BehaviorService } from '#app/school/behaviors/behavior-service.ts';
import { activeFirst } from '#app/school/behaviors/type-options.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { KioskDisclaimerService } from '#app/shared/kiosk-setup/kiosk-disclaimer-service.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { SettingSelectComponent } from '#app/shared/sorla/components/setting-select-component.ts';
import { SettingToggleComponent } from '#app/shared/sorla/components/setting-toggle-component.ts';
import { SettingsPageComponent } from '#app/shared/sorla/components/settings-page-component.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { SettingKeyOf } from '#domain/setting/sorla-settings.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { FtmSettingsMessages as Messages } from './ftm-settings-messages.ts';

interface SettingRow {
  readonly setting: SettingKeyOf<boolean>;
  readonly label: string;
  readonly help?: string;
  /** Shows the row only while this module is on as well. */
  readonly module?: ModuleToggleKey;
}

const ROWS: readonly SettingRow[] = [
  { setting: 'FTM_TEACHERS_ENABLE', label: Messages.FTM_TEACHERS_ENABLE },
  { setting: 'FTM_STAFF_ENABLE', label: Messages.FTM_STAFF_ENABLE },
  { setting: 'FTM_KIOSK', label: Messages.FTM_KIOSK_ENABLE },
  {
    setting: 'FTM_AUTO_END_HALL_PASS_ON_CHECK_IN',
    label: Messages.FTM_AUTO_END_HALL_PASS_ON_CHECK_IN,
    help: Messages.FTM_AUTO_END_HALL_PASS_ON_CHECK_IN_TOOLTIP,
    module: ModuleToggleKey.HALLPASS_ENABLED,
  },
  {
    setting: 'FTM_RESTRICT_CHECK_IN_TIMES',
    label: Messages.FTM_RESTRICT_CHECK_IN_TIMES,
    help: Messages.FTM_RESTRICT_CHECK_IN_TIMES_TOOLTIP,
  },
  { setting: 'FTM_ENABLE_TARDY_CHECK_IN', label: Messages.FTM_ENABLE_TARDY_CHECK_IN },
];

/** The school's rules for flex time. Each row saves at once. */
@Component({
  selector: 'sl-ftm-settings',
  imports: [
    FormToggleComponent,
    MembershipListTableComponent,
    SettingGroupComponent,
    SettingSelectComponent,
    SettingToggleComponent,
    SettingsPageComponent,
    SlLoadStatusComponent,
  ],
  templateUrl: './ftm-settings-component.html',
})
export class FtmSettingsComponent {
  private readonly behaviors = inject(BehaviorService);
  private readonly calls = injectCallRunner();
  private readonly disclaimer = inject(KioskDisclaimerService);
  private readonly hasKiosks = inject(KioskPermissionsService).isKioskFeatureEnabled;
  private readonly permissions = inject(PermissionsService);
  private readonly settings = inject(SettingService);
  private readonly sorla = inject(SorlaFacade);

  protected readonly messages = Messages;
  protected readonly listTypes = [
    MembershipListType.FLEX_MANAGER,
    MembershipListType.FLEX_REPORT_VIEWER,
  ];
  protected readonly mayGrantRights = computed(() =>
    this.permissions.hasPermission(Permission.SORLA_PEOPLE_MANAGE),
  );
  protected readonly rows = computed(() =>
    ROWS.filter(
      ({ setting, module }) =>
        (setting !== 'FTM_KIOSK' || this.hasKiosks()) &&
        (!module || this.sorla.getModuleEnabled(module)),
    ),
  );

  /** Assigning a behavior to tardy students requires the behavior module. */
  private readonly mayAssignBehavior = computed(
    () =>
      this.sorla.getModuleEnabled(ModuleToggleKey.TRACKING_ENABLED) &&
      this.sorla.getSetting('FTM_ENABLE_TARDY_CHECK_IN'),
  );
  protected readonly types = resource({
    params: () => this.mayAssignBehavior() || undefined,
    loader: () => this.behaviors.getTypes(),
  });
  protected readonly behaviorOptions = computed(() =>
    this.types.hasValue()
      ? activeFirst(this.types.value(), Messages.FTM_AUTO_ASSIGN_DISABLED_LABEL)
      : [],
  );
  private readonly hasAssignedBehavior = computed(
    () => !!this.sorla.getSetting('FTM_AUTO_ASSIGNED_BEHAVIOR'),
  );
  /** Switching it on saves nothing until a behavior is selected. */
  protected readonly assignsBehavior = linkedSignal(this.hasAssignedBehavior);

  protected onSwitched(setting: SettingRow['setting'], isOn: boolean): void {
    if (setting === 'FTM_KIOSK' && isOn) void this.disclaimer.openDisclaimer(setting);
    if (setting === 'FTM_ENABLE_TARDY_CHECK_IN' && !isOn) void this.switchAssigning(false);
  }

  protected async switchAssigning(isOn: boolean): Promise<void> {
    this.assignsBehavior.set(isOn);
    if (isOn) return;
    const clear = () => this.settings.updateSetting('FTM_AUTO_ASSIGNED_BEHAVIOR', 0);
    const isCleared = await this.calls.run(clear, { failed: Messages.SAVE_FAILED });
    if (!isCleared) this.assignsBehavior.set(true);
  }
}
