/*
 * Shows the role settings as toggles and passes each change straight to the service, with no save
 * button. The toggles appear only once the settings have a value; until then the load status
 * stands alone. Settings marked immutable are shown but disabled.
 */
import { Component, inject } from '@angular/core';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import { RoleMessagingSettingsService } from '../role-messaging-settings-service.ts';

/** One switch for each pair of roles that may write to each other. They save at once. */
@Component({
  selector: 'sl-role-messaging-settings',
  imports: [FormToggleComponent, SlLoadStatusComponent],
  providers: [RoleMessagingSettingsService],
  template: `
    <sl-load-status [source]="service.roleSettings" [failed]="messages.SETTINGS_FAILED" />
    @if (service.roleSettings.hasValue()) {
      @for (setting of service.roleSettings.value(); track $index) {
        <sl-form-toggle
          [label]="setting.localeTitle"
          [disabled]="setting.immutable"
          [value]="setting.enabled"
          (valueChange)="service.setRoleMessagingSettings(setting.roleTypeGroups, $event)"
        />
      }
    }
  `,
  styles: `
    sl-form-toggle {
      display: block;
    }
    sl-form-toggle + sl-form-toggle {
      margin-top: 0.75rem;
      padding-top: 0.75rem;
      border-top: 1px solid var(--sl-border);
    }
  `,
})
export class RoleMessagingSettingsComponent {
  /**
   * Comes from the component's own providers, so each instance of the component has its own
   * service, which is destroyed together with it.
   */
  protected readonly service = inject(RoleMessagingSettingsService);
  protected readonly messages = MessagingMessages;
}
