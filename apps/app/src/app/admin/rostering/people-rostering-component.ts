/*
 * Lets an owner choose a rostering method, switch it on or off and deal with a sync that is held
 * back. The settings service holds the method and its status, while RosterService holds the error
 * of the last sync. This class connects them to the template and puts a confirmation before
 * switching off. Its own copy of the sync error has to be reloaded after every decision.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { RosteringMethod } from '#domain/sis/sis-type.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import {
  type ConfirmationDialogResult,
  SlConfirmationDialogComponent,
} from '#ui/dialog/sl-confirmation-dialog-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlPlaceholderCardComponent } from '#ui/skeleton/sl-placeholder-card-component.ts';
import { SlPlaceholderTextComponent } from '#ui/skeleton/sl-placeholder-shapes.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { RosterService } from './roster-service.ts';
import { RosteringMessages } from './rostering-messages.ts';
import { SftpAccountService } from './save/sftp-account-service.ts';
import { SisHistoryMessages } from './sis-history-messages.ts';
import { SisInputsComponent } from './sis-inputs-component.ts';
import { SisSettingsService } from './sis-settings-service.ts';
import { SisStatsComponent } from './sis-stats-component.ts';
import { SisUnifiedStatsComponent } from './sis-unified-stats-component.ts';

const ROSTERING_OPTIONS = [
  { label: 'OneRoster API', value: RosteringMethod.ONE_ROSTER },
  { label: 'SFTP', value: RosteringMethod.SFTP },
];
/**
 * The SIS API has no entry, so a lookup can give undefined. The Partial type makes callers handle
 * that.
 */
const HISTORY_TITLES: Partial<Record<string, string>> = {
  [RosteringMethod.ONE_ROSTER]: SisHistoryMessages.ONE_ROSTER_CHANGE_TITLE,
  [RosteringMethod.SFTP]: SisHistoryMessages.SFTP_CHANGE_TITLE,
};
/** The operators of the platform set up this method. Owners can only switch to another one. */
const SIS_API_OPTION = { label: 'SIS API', value: RosteringMethod.SIS_API };

/**
 * The page on which an owner sets up the nightly import of people from the school's information
 * system.
 */
@Component({
  selector: 'sl-people-rostering',
  imports: [
    FormSelectComponent,
    FormToggleComponent,
    SettingGroupComponent,
    SisInputsComponent,
    SisStatsComponent,
    SisUnifiedStatsComponent,
    SlFailureComponent,
    SlPlaceholderCardComponent,
    SlPlaceholderTextComponent,
    SystemAlertComponent,
  ],
  providers: [SisSettingsService, SftpAccountService],
  templateUrl: './people-rostering-component.html',
  styleUrl: './people-rostering-component.css',
})
export class PeopleRosteringComponent {
  private readonly overlayHost = inject(OverlayHost);
  private readonly rosterService = inject(RosterService);
  protected readonly config = inject(AppConfigService);
  /**
   * Provided by this component, so the settings live as long as the page, and the components
   * inside it share them.
   */
  protected readonly settings = inject(SisSettingsService);

  protected readonly texts = RosteringMessages;
  protected readonly historyTitles = HISTORY_TITLES;
  /**
   * The resource keeps the value that its loader returned. A later change in RosterService's cache
   * reaches the page only through a reload.
   */
  protected readonly syncError = resource({ loader: () => this.rosterService.syncError.get() });
  private readonly reloadSyncError = injectReload(this.syncError);

  /** Each method keeps its own form, so that switching between them loses no input. */
  protected readonly formMethods = ROSTERING_OPTIONS.map(({ value }) => value);
  /**
   * The SIS API is listed only while it is the current method, so that the select can show it.
   * Once another method is set, the option disappears and can't be chosen again.
   */
  protected readonly options = computed(() =>
    this.settings.rosteringMethod() === RosteringMethod.SIS_API
      ? [...ROSTERING_OPTIONS, SIS_API_OPTION]
      : ROSTERING_OPTIONS,
  );

  protected async changeStatus(isOn: boolean): Promise<void> {
    // Switching on short-circuits past the dialog; only switching off asks first.
    if (isOn || (await this.confirmDisabling())) await this.settings.setMethodStatus(isOn);
    else this.settings.methodStatus.set(true);
  }

  protected async viewError(): Promise<void> {
    // Failed calls are caught and shown in there, so the reload below also follows a failed
    // decision.
    await this.rosterService.handleViewError();
    this.reloadSyncError();
  }

  private async confirmDisabling(): Promise<boolean> {
    const dialog = this.overlayHost.openDialog<ConfirmationDialogResult>(
      SlConfirmationDialogComponent,
      {
        data: {
          text: { description: this.texts.ROSTERING_DISABLE_MSG, deleteBtn: this.texts.DISABLE },
        },
      },
    );
    // A dialog dismissed without a result gives undefined, which counts as a refusal, so only an
    // explicit confirmation disables the method.
    return !!(await firstValueFrom(dialog.closed))?.confirmed;
  }
}
