/*
 * Shows a single menu item inside a dialog, which flips the setting and closes the dialog with the
 * new value.
 */
import { DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { SlMenuItemComponent } from '#ui/menu/sl-menu-item-component.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import {
  isRosterStreamSsoEnabled,
  setRosterStreamSsoEnabled,
} from '#app/core/config/roster-stream-sso-flags.ts';
import { LandingMessages } from './landing-messages.ts';

/** Switches the sign-in through the broker of the school's roster on or off for this device. */
@Component({
  selector: 'sl-sso-menu',
  imports: [SlMenuItemComponent],
  template: `
    <sl-menu-item (pressed)="change()">
      {{ isEnabled ? messages.DISABLE_BETA_SSO : messages.ENABLE_BETA_SSO }}
    </sl-menu-item>
  `,
  styles: `
    :host {
      display: block;
      padding: 0.25rem 1rem;
    }
  `,
})
export class SsoMenuComponent {
  private readonly dialogRef = inject<DialogRef<boolean>>(DialogRef);

  protected readonly messages = LandingMessages;
  /**
   * Read once on creation. The text needn't follow a change, because the dialog closes with it.
   */
  protected readonly isEnabled = isRosterStreamSsoEnabled(
    inject(AppConfigService).getValue('rosterStreamSSOEnabled'),
  );

  protected change(): void {
    setRosterStreamSsoEnabled(!this.isEnabled);
    // `isEnabled` still holds the old value, so both calls get its opposite: if it was true, false
    // is stored and handed to the opener.
    this.dialogRef.close(!this.isEnabled);
  }
}
