/*
 * Signs a person in with the address that an earlier page left in the shared landing service and
 * the password typed here. The surrounding form gets `signIn` as its action and is disabled while
 * the password is empty. A refusal comes back as a text, whereas a success first stores the names
 * for the greeting and then leads on to the joining page.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { Router, RouterLink } from '@angular/router';
import { KnownEmailComponent } from '#ui/account-field/known-email-component.ts';
import { PasswordInputComponent } from '#ui/account-field/password-input-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingFormComponent } from './landing-form-component.ts';
import { LandingService } from './landing-service.ts';

/** Asks for the password of a person whose address is known. */
@Component({
  selector: 'sl-landing-password',
  imports: [
    FormField,
    KnownEmailComponent,
    LandingFormComponent,
    PasswordInputComponent,
    RouterLink,
    SlPressComponent,
  ],
  template: `
    <sl-landing-form
      canGoBack
      [heading]="messages.PASSWORD_TITLE"
      [hint]="email()"
      [disabled]="password().invalid()"
      [action]="signIn"
      [email]="email()"
    >
      <sl-known-email [email]="email()" />
      <sl-password
        hint=""
        [validation]="false"
        [placeholder]="messages.PASSWORD_PLACEHOLDER"
        [formField]="password"
      />
    </sl-landing-form>
    <a slPress class="button text small" routerLink="/landing/forgot">{{
      messages.PASSWORD_FORGOT
    }}</a>
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: 1rem;
    }
    sl-landing-form {
      width: 100%;
    }
  `,
})
export default class LandingPasswordComponent {
  private readonly authService = inject(AuthService);
  private readonly landing = inject(LandingService);
  private readonly router = inject(Router);

  protected readonly messages = AccountMessages;
  protected readonly email = this.landing.email;
  protected readonly password = form(signal(''), path => required(path));

  protected readonly signIn = async (): Promise<string | undefined> => {
    const result = await this.authService.login(this.email(), this.password().value());
    // A refusal ends here, so neither the stored names nor the page change.
    if (!result.success) return result.reason;
    this.landing.greet(result);
    // The address bar keeps the password page, and the joining page gets no entry in the history.
    // A reload there starts at the password route again, whose guard leads to `/landing` because
    // the address is lost by then.
    await this.router.navigateByUrl('/landing/joining', { skipLocationChange: true });
    return undefined;
  };
}
