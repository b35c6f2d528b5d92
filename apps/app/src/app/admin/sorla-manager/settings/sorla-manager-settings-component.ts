/*
 * Brings together the settings of a Sorla and decides which reset rows are offered.
 * `RESET_MODULES` ties a kind of reset to a module, and `resets` leaves out the kinds whose module
 * is off for the current Sorla. The order of the rows comes from `ResetMessages`. The join code,
 * the role rights and the resets have components of their own that do their own calls, so this
 * class holds hardly any logic besides that list.
 */
import { Component, computed, inject } from '@angular/core';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { RoleMessagingSettingsComponent } from '#app/community/messaging/components/role-messaging-settings-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { ModuleToggleComponent } from '#app/shared/sorla/components/module-toggle-component.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { SettingToggleComponent } from '#app/shared/sorla/components/setting-toggle-component.ts';
import { SorlaDashboardModulesComponent } from '../modules/sorla-dashboard-modules-component.ts';
import { JoinCodeComponent } from './join-code-component.ts';
import { ResetRowComponent } from './reset-row-component.ts';
import { RoleRightComponent } from './role-right-component.ts';
import { ResetMessages, SorlaManagerSettingsMessages } from './sorla-manager-settings-messages.ts';
import type { ResetKind } from './sorla-reset-service.ts';

/** The module to which the data of each reset belongs. */
const RESET_MODULES: Partial<Record<ResetKind, ModuleToggleKey>> = {
  resetPoints: ModuleToggleKey.TRACKING_ENABLED,
  resetPointsHistory: ModuleToggleKey.TRACKING_ENABLED,
  resetAutomationCounters: ModuleToggleKey.TRACKING_ENABLED,
  resetGroups: ModuleToggleKey.COMMUNITY_ENABLED,
  resetGroupsMembers: ModuleToggleKey.COMMUNITY_ENABLED,
  resetSorlaContent: ModuleToggleKey.COMMUNITY_ENABLED,
};

/** The settings for the whole Sorla. Every change is saved at once. */
@Component({
  selector: 'sl-sm-settings',
  imports: [
    HasPermissionPipe,
    JoinCodeComponent,
    ResetRowComponent,
    RoleRightComponent,
    SlLoadStatusComponent,
    ModuleToggleComponent,
    RoleMessagingSettingsComponent,
    SettingGroupComponent,
    SettingToggleComponent,
    SorlaDashboardModulesComponent,
  ],
  templateUrl: './sorla-manager-settings-component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(22rem, 100%), 1fr));
      gap: 1rem;
      align-items: start;
      max-width: 75rem;
      padding: 1.5rem 1.75rem 3rem;
    }
    .column {
      display: grid;
      gap: 1rem;
    }
    @media (width < 960px) {
      :host {
        padding: 1rem;
      }
    }
  `,
})
export class SorlaManagerSettingsComponent {
  /**
   * These services are protected instead of private because an Angular template can read protected
   * members of its component but not private ones.
   */
  protected readonly config = inject(AppConfigService);
  protected readonly roles = inject(RolesService);
  protected readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly sorlaFacade = inject(SorlaFacade);
  /**
   * If the community module is off and tracking is on, the list is `resetPoints`,
   * `resetPointsHistory`, `resetAutomationCounters` and `resetUserLists`. The cast is needed
   * because `Object.keys` returns plain strings. The list is computed again when a signal changes
   * that `getModuleEnabled` reads.
   */
  protected readonly resets = computed(() =>
    (Object.keys(ResetMessages) as ResetKind[]).filter(kind => {
      // `resetUserLists` has no entry in `RESET_MODULES`, so it is offered whatever modules are
      // on. The map is partial, so the compiler does not report a new kind without an entry; such
      // a kind is offered in every Sorla.
      const module = RESET_MODULES[kind];
      return !module || this.sorlaFacade.getModuleEnabled(module);
    }),
  );
  /**
   * The template can reach the imported texts only through a member of the class.
   */
  protected readonly texts = SorlaManagerSettingsMessages;
}
