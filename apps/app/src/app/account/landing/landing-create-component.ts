/*
 * Takes a password and creates the account with it, in one of two ways. A reset token in the route
 * means that somebody is choosing a new password; without one, the address and the PIN held by
 * LandingService identify a new member. Both ways end in a sign-in, but only the first completes
 * it here, while the second leaves that to the joining page.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { ActivatedRoute, Router } from '@angular/router';
import { PasswordInputComponent } from '#ui/account-field/password-input-component.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { AccountService } from '#app/session/auth/account-service.ts';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingFormComponent } from './landing-form-component.ts';
import { LandingService } from './landing-service.ts';

/** Asks for the password of a new account, or for a new password after a reset. */
@Component({
  selector: 'sl-landing-create',
  imports: [FormField, LandingFormComponent, PasswordInputComponent],
  template: `
    <sl-landing-form
      canGoBack
      [heading]="messages.CREATE_TITLE"
      [failure]="messages.CREATE_FAILED"
      [disabled]="password().invalid()"
      [action]="create"
    >
      <sl-password [placeholder]="messages.PASSWORD_PLACEHOLDER" [formField]="password" />
    </sl-landing-form>
  `,
})
export default class LandingCreateComponent {
  private readonly accountService = inject(AccountService);
  private readonly authService = inject(AuthService);
  private readonly landing = inject(LandingService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /**
   * Read once from the snapshot, so the page keeps the token it was opened with. Undefined on the
   * route without a token.
   */
  private readonly resetToken = inject(ActivatedRoute).snapshot.params['resetToken'] as
    string | undefined;

  protected readonly messages = AccountMessages;
  protected readonly password = form(signal(''), path => required(path));

  protected readonly create = async (): Promise<string | undefined> => {
    const token = this.resetToken;
    const email = this.landing.email();
    const password = this.password().value();
    const result = token
      ? await this.accountService.createAccountWithResetToken(email, password, token)
      : await this.accountService.createAccountWithPin(email, password, this.landing.pin());
    // A reason is shown only if the result also carries a hash; any other refusal gets the general
    // message. Returning a text makes the surrounding form show it and keeps the user on this
    // page.
    if (!result.success) return result.hash ? result.reason : AccountMessages.CREATE_FAILED;

    // Must precede the navigation, since the joining page reads the names and the logo from
    // LandingService.
    this.landing.greet(result);
    if (token) {
      await this.authService.afterSignIn();
      this.snackBar.success(AccountMessages.CREATE_RESET);
    } else {
      // The joining page calls afterSignIn itself, so it isn't called here. Skipping the location
      // change keeps that passing page out of the address bar and the browser history.
      await this.router.navigateByUrl('/landing/joining', { skipLocationChange: true });
    }
    return undefined;
  };
}
