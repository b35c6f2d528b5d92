/*
 * Signs a device in as a kiosk with an address and a PIN, then clears the stored kiosk data and
 * completes the sign-in. The surrounding form calls signIn and shows a returned reason. It isn't
 * given the address, so its check for people who have yet to join ends at once and a refusal is
 * shown as it is.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form, pattern, required } from '@angular/forms/signals';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { KioskStorage } from '#app/shared/kiosk-setup/kiosk-storage.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingFormComponent } from './landing-form-component.ts';
import { LegalComponent } from './legal-component.ts';

/**
 * Four to eight digits and nothing else: "0042" fits, "123" and "12 34" don't. The PIN stays a
 * string throughout, which preserves leading zeros.
 */
const KIOSK_PIN = /^\d{4,8}$/;

/** Turns a shared device into a kiosk, on behalf of a staff member. */
@Component({
  selector: 'sl-landing-kiosk-login',
  imports: [FormField, FormTextInputComponent, LandingFormComponent, LegalComponent],
  template: `
    <sl-landing-form
      canGoBack
      id="landing-kiosk-login-btn"
      [heading]="messages.KIOSK_TITLE"
      [button]="messages.KIOSK_SIGN_IN"
      [failure]="messages.KIOSK_FAILED"
      [disabled]="login().invalid()"
      [action]="signIn"
    >
      <sl-form-text-input
        inputType="email"
        autoComplete="email"
        [label]="messages.KIOSK_EMAIL"
        [formField]="login.email"
      />
      <sl-form-text-input
        inputType="password"
        inputMode="numeric"
        autoComplete="one-time-code"
        [label]="messages.KIOSK_PIN"
        [formField]="login.pin"
      />
    </sl-landing-form>
    <sl-legal />
  `,
})
export default class LandingKioskLoginComponent {
  private readonly authService = inject(AuthService);
  private readonly storage = inject(KioskStorage);

  protected readonly messages = AccountMessages;
  /**
   * One signal holds both fields, so the button depends on the validity of the whole. The PIN
   * needs both rules, because pattern accepts an empty value. The address is only required here,
   * not checked for its form.
   */
  protected readonly login = form(signal({ email: '', pin: '' }), path => {
    required(path.email);
    required(path.pin);
    pattern(path.pin, KIOSK_PIN);
  });

  protected readonly signIn = async (): Promise<string | undefined> => {
    const { email, pin } = this.login().value();
    const result = await this.authService.loginToKiosk(email, pin);
    if (!result.success) return result.reason;
    // Comes after the check of the result, so a mistyped PIN leaves the stored data alone, and
    // before afterSignIn, so that whatever follows the sign-in starts without the data of an
    // earlier setup.
    this.storage.clear();
    await this.authService.afterSignIn();
    return undefined;
  };
}
