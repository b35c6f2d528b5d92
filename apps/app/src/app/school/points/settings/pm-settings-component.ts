/*
 * Builds the settings page for points from switches and a table of membership lists. The template
 * loops over `FEATURES`, so a further feature needs only an entry there. The switch of a feature
 * reports its new value to `onFeatureChange`, which writes the dependent settings through
 * `SettingService`. Which dependents are visible is read from `SorlaFacade`.
 */
import { Component, inject } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { SettingToggleComponent } from '#app/shared/sorla/components/setting-toggle-component.ts';
import { SettingsPageComponent } from '#app/shared/sorla/components/settings-page-component.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { PmSettingsMessages as messages } from './pm-settings-messages.ts';

/**
 * Features with further switches. These are visible only while the feature is on, and are switched
 * off with it.
 */
const FEATURES = [
  {
    heading: messages.SUBHEADING_REWARDS_TITLE,
    setting: 'PM_REWARDS_STORE',
    label: messages.SETTING_ENABLE_REWARDS,
    dependents: [
      { setting: 'PM_TEACHERS_REWARDS', label: messages.SETTING_TEACHERS_CAN_MANAGE },
      { setting: 'PM_STAFF_REWARDS', label: messages.SETTING_STAFF_CAN_MANAGE },
    ],
  },
  {
    heading: messages.SUBHEADING_LEADERBOARD_TITLE,
    setting: 'FEATURE_TRACKING_PUBLIC_LEADERBOARD',
    label: messages.SETTING_ENABLE_LEADERBOARD,
    dependents: [
      { setting: 'PBIS_INDIVIDUAL_POINTS', label: messages.SETTING_SHOW_INDIVIDUAL_POINTS },
      { setting: 'PBIS_TEAM_POINTS', label: messages.SETTING_SHOW_TEAM_POINTS },
    ],
  },
] as const;

/**
 * Only the switch of a feature listens to `valueChange`. The permissions and the dependent
 * switches have no settings below them, so they need no further step.
 */
@Component({
  selector: 'sl-pm-settings',
  imports: [
    MembershipListTableComponent,
    SettingGroupComponent,
    SettingToggleComponent,
    SettingsPageComponent,
  ],
  template: `
    <sl-settings-page>
      <sl-setting-group [heading]="messages.SUBHEADING_PERMISSIONS_TITLE">
        <sl-setting-toggle
          setting="FEATURE_TRACKING_TEACHER_POINTS"
          [label]="messages.SETTING_TEACHERS_ALLOCATE_POINTS"
          [subtitle]="messages.SETTING_TIP_TEACHERS_POINTS_MANAGE"
        />
        <sl-setting-toggle
          setting="FEATURE_TRACKING_STAFF_POINTS"
          [label]="messages.SETTING_STAFF_ALLOCATE_POINTS"
          [subtitle]="messages.SETTING_TIP_STAFF_POINTS_MANAGE"
        />
      </sl-setting-group>
      @for (feature of features; track feature.setting) {
        <sl-setting-group [heading]="feature.heading">
          <sl-setting-toggle
            [setting]="feature.setting"
            [label]="feature.label"
            (valueChange)="onFeatureChange(feature, $event)"
          />
          @if (sorla.getSetting(feature.setting)) {
            @for (row of feature.dependents; track row.setting) {
              <sl-setting-toggle class="indented" [setting]="row.setting" [label]="row.label" />
            }
          }
        </sl-setting-group>
      }
      <sl-membership-list-table hideHeader autoCreate [types]="listTypes" />
    </sl-settings-page>
  `,
})
export class PmSettingsComponent {
  /**
   * Runs the follow-up writes and receives the text for the case that they fail.
   */
  private readonly calls = injectCallRunner();
  private readonly settings = inject(SettingService);
  protected readonly sorla = inject(SorlaFacade);

  protected readonly messages = messages;
  /**
   * A template reaches only members of its class, so the constant is exposed here.
   */
  protected readonly features = FEATURES;
  protected readonly listTypes = [
    MembershipListType.POINTS_MANAGER,
    MembershipListType.POINTS_REPORT_VIEWER,
  ];

  /**
   * Called with the new value of a feature. Switching on changes nothing else, so after an off and
   * on the dependents stay off until the user sets them again. Switching off `PM_REWARDS_STORE`
   * writes false to `PM_TEACHERS_REWARDS` and then to `PM_STAFF_REWARDS`.
   */
  protected onFeatureChange({ dependents }: (typeof FEATURES)[number], isOn: boolean): void {
    if (isOn) return;
    // The template does not wait for an event handler, so the promise is dropped on purpose and a
    // failure is reported through `DEPENDENTS_ERROR`.
    void this.calls.run(
      async () => {
        // The settings are written one after another, each waiting for the one before. A rejected
        // write ends the loop, and the dependents after it keep their values.
        for (const { setting } of dependents) await this.settings.updateSetting(setting, false);
      },
      { failed: messages.DEPENDENTS_ERROR },
    );
  }
}
