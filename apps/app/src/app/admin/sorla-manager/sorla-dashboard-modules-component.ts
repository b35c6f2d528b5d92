/*
 * Lists the modules of a Sorla with a toggle for each. The template asks for the super
 * administrator permission once and uses the answer twice: to show the hint that the list is
 * read-only and to disable the toggles. The state of a module is not held here; a toggle only gets
 * its key and label.
 */
import { Component } from '@angular/core';
import { ModuleToggleKey } from '#domain/sorla';
import { HasPermissionPipe } from '#app/session';
import { ModuleToggleComponent, SettingGroupComponent } from '#app/shared/sorla/components';
import { SorlaDashboardModulesMessages as texts } from './sorla-manager-settings-messages.ts';

/** The modules that a Sorla has bought. Only super administrators change them. */
@Component({
  selector: 'sl-sm-dashboard-modules',
  imports: [HasPermissionPipe, ModuleToggleComponent, SettingGroupComponent],
  template: `
    @let isSuperAdmin = 'SUPERADMIN' | hasPermission;
    <sl-setting-group [heading]="texts.TITLE">
      @if (!isSuperAdmin) {
        <p>{{ texts.READ_ONLY }}</p>
      }
      @for (row of rows; track row.module) {
        <sl-module-toggle [module]="row.module" [label]="row.label" [disabled]="!isSuperAdmin" />
      }
    </sl-setting-group>
  `,
  styles: `
    p {
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
    }
  `,
})
export class SorlaDashboardModulesComponent {
  /**
   * A template sees the members of its class and not the imports of the file, so the texts are
   * repeated as a member.
   */
  protected readonly texts = texts;
  /**
   * The order here is the order on the page. The rows are tracked by their module, so a module
   * must not be listed twice.
   */
  protected readonly rows = [
    { module: ModuleToggleKey.STUDENT_ID_ENABLED, label: texts.DIGITAL_ID },
    { module: ModuleToggleKey.COMMUNITY_ENABLED, label: texts.COMMUNITY },
    { module: ModuleToggleKey.HALLPASS_ENABLED, label: texts.HALL_PASS },
    { module: ModuleToggleKey.TRACKING_ENABLED, label: texts.BEHAVIOR },
    { module: ModuleToggleKey.CHECKIN_ENABLED, label: texts.CHECK_IN },
    { module: ModuleToggleKey.FLEX_TIME_ENABLED, label: texts.FLEX_TIME },
  ];
}
