/*
 * Loads the preferences for the current session and draws one settings group per category, with a
 * text field for a string value and a toggle for a boolean. The values live in the service, and
 * the template reads them through its signals, so this component keeps no copy that could get out
 * of step. A single edit is sent straight away, while a reset asks for confirmation first. The
 * account section stands below in every case, even while the preferences are loading or after they
 * failed to load.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectSessionKey } from '#app/session/session-key.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { MyAccountMessages, PreferencesMessages as Messages } from './my-account-messages.ts';
import { MyAccountComponent } from './my-account-component.ts';
import {
  DIRECT_MESSAGING,
  type PreferenceValue,
  type UserPreference,
  UserPreferencesService,
} from './user-preferences-service.ts';

/** The signed-in person's preferences and account. */
@Component({
  selector: 'sl-tools-preferences',
  imports: [
    FormTextInputComponent,
    FormToggleComponent,
    MyAccountComponent,
    SettingGroupComponent,
    SlBtnComponent,
    SlLoadStatusComponent,
  ],
  template: `
    <sl-load-status [source]="fetched" [failed]="messages.LOAD_ERROR" />
    @for (category of categories(); track category.name) {
      <sl-setting-group [heading]="category.name">
        @for (preference of category.preferences; track preference.id) {
          @let value = preference.value;
          @if (isText(value)) {
            <sl-form-text-input
              #field
              [label]="preference.name"
              [hint]="preference.description"
              [value]="value"
              (change)="update(preference, field.value())"
            />
          } @else {
            <sl-form-toggle
              [label]="preference.name"
              [secondaryLabel]="preference.description"
              [value]="value"
              (valueChange)="update(preference, $event)"
            />
          }
        }
      </sl-setting-group>
    }
    @if (categories().length) {
      <sl-btn variant="text" [canGrow]="false" [loading]="resets.isRunning()" (pressed)="reset()">
        {{ messages.RESET }}
      </sl-btn>
    }
    <sl-my-account />
  `,
  styleUrl: '../personal-page.css',
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
  `,
})
export class ToolsPreferencesComponent {
  private readonly alerts = inject(SystemAlertModalService);
  private readonly calls = injectCallRunner();
  private readonly service = inject(UserPreferencesService);
  private readonly sorla = inject(SorlaFacade);

  protected readonly messages = Messages;
  /**
   * Separate from the runner for single edits, so that the reset button shows its loading state
   * for a reset only and not whenever a toggle is saved.
   */
  protected readonly resets = injectCallRunner();

  /**
   * The loader yields no value of its own: it fills the service's signals, and the resource only
   * tells the load status whether that is under way or failed. A changed session key starts it
   * again.
   */
  protected readonly fetched = resource({
    params: injectSessionKey(),
    loader: () => this.service.fetch(),
  });
  protected readonly categories = computed(() => {
    // Both the module and the setting must be on before the person gets a say about direct
    // messages. The other preferences pass the filter below regardless.
    const hasChoice =
      this.sorla.getModuleEnabled(ModuleToggleKey.DM_ENABLED) &&
      this.sorla.getSetting('FEATURE_DIRECT_MESSAGING_PERSONAL_PREFERENCE');
    const preferences = this.service
      .userPreferences()
      .filter(({ id }) => hasChoice || id !== DIRECT_MESSAGING);
    // A Set keeps the order of first appearance, so preferences in the categories A, B, A give the
    // groups A and B, with both A entries in the first.
    return [...new Set(preferences.map(({ category }) => category))].map(name => ({
      name,
      preferences: preferences.filter(({ category }) => category === name),
    }));
  });

  /**
   * A type guard, so that the template can treat the value as a string in one branch and as a
   * boolean in the other. An empty string still counts as text and keeps its text field.
   */
  protected readonly isText = (value: PreferenceValue): value is string =>
    typeof value === 'string';

  /**
   * Nothing is undone here on failure, since the service itself brings back the saved value before
   * its promise rejects.
   */
  protected async update({ id }: UserPreference, value: PreferenceValue): Promise<void> {
    await this.calls.run(() => this.service.updatePreference(id, value), {
      failed: Messages.SAVE_ERROR,
    });
  }

  protected async reset(): Promise<void> {
    const isSure = await this.alerts.confirm({
      heading: Messages.RESET_QUESTION,
      confirmActionBtn: Messages.RESET,
      closeBtn: MyAccountMessages.CANCEL,
    });
    // Without a clear yes, nothing is sent and the preferences stay as they are.
    if (!isSure) return;
    await this.resets.run(() => this.service.resetPreferences(), { failed: Messages.RESET_ERROR });
  }
}
