import { Component, inject } from '@angular/core';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { SettingToggleComponent } from '#app/shared/sorla/components/setting-toggle-component.ts';
import { SettingsPageComponent } from '#app/shared/sorla/components/settings-page-component.ts';
import { BmService } from '../bm-service.ts';

const BmSettingsMessages = {
  SUBHEADING_BEHAVIORS_TITLE: 'Behaviors Settings',
  SUBHEADING_CONSEQUENCES_TITLE: 'Consequences Settings',
  SETTING_TEACHERS_CAN_ASSIGN: 'Allow Teachers to assign behaviors',
  SETTING_STAFF_CAN_ASSIGN: 'Allow Staff to assign behaviors',
  SETTING_STUDENT_LEADERS_CAN_ASSIGN: 'Allow Student Leaders to assign behaviors',
  SETTING_ENABLE_CONSEQUENCES: 'Enable consequences',
  SETTING_TEACHERS_ASSIGN_CONSEQUENCE: 'Allow Teachers to assign consequences',
  SETTING_STAFF_ASSIGN_CONSEQUENCE: 'Allow Staff to assign consequences',
  SETTING_AUTO_SEND_TARDY: 'Auto send tardy hall pass with behavior',
  SAVE_ERROR: 'Could not switch off assigning consequences for teachers and staff',
} as const;

/** Who may assign behaviors and consequences, manage them and read their reports. */
@Component({
  selector: 'sl-bm-settings',
  imports: [
    MembershipListTableComponent,
    SettingGroupComponent,
    SettingToggleComponent,
    SettingsPageComponent,
  ],
  templateUrl: './bm-settings-component.html',
})
export class BmSettingsComponent {
  private readonly bm = inject(BmService);
  private readonly calls = injectCallRunner();
  private readonly settings = inject(SettingService);
  protected readonly sorla = inject(SorlaFacade);

  protected readonly messages = BmSettingsMessages;
  protected readonly hallPassModule = ModuleToggleKey.HALLPASS_ENABLED;
  protected readonly LIST_TYPES = [
    MembershipListType.BEHAVIOR_MANAGER,
    MembershipListType.BEHAVIOR_REPORT_VIEWER,
    MembershipListType.TRACK,
    MembershipListType.NO_TRACK,
  ];

  protected onConsequencesEnabledChange(isOn: boolean): void {
    this.bm.refreshTypes();
    if (isOn) return;
    const switchOff = async () => {
      await this.settings.updateSetting('BM_CONSEQUENCE_TEACHER', false);
      await this.settings.updateSetting('BM_CONSEQUENCE_STAFF', false);
    };
    void this.calls.run(switchOff, { failed: BmSettingsMessages.SAVE_ERROR });
  }
}
