/*
 * Requests a reset link for an address and returns to the sign-in page with a confirmation. The
 * surrounding form runs send and shows the text it returns. Since it also receives the address, a
 * refused person who has yet to join is led to their PIN instead of seeing that text.
 */
import { Component, inject } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { SlEmailComponent } from '#ui/account-field/sl-email-component.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { AccountService } from '#app/session/auth/account-service.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingFormComponent } from './landing-form-component.ts';
import { LandingService } from './landing-service.ts';

/** Sends a link with which people choose a new password. */
@Component({
  selector: 'sl-landing-forgot',
  imports: [FormField, LandingFormComponent, SlEmailComponent],
  template: `
    <sl-landing-form
      canGoBack
      [heading]="messages.FORGOT_TITLE"
      [button]="messages.FORGOT_BTN"
      [failure]="messages.FORGOT_FAILED"
      [disabled]="email().invalid()"
      [action]="send"
      [email]="email().value()"
    >
      <sl-email [hint]="messages.FORGOT_HINT" [formField]="email" />
    </sl-landing-form>
  `,
})
export default class LandingForgotComponent {
  private readonly accountService = inject(AccountService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  protected readonly messages = AccountMessages;
  /**
   * The form writes straight into the signal of LandingService. An address typed on the sign-in
   * page is therefore already filled in here, and a change made here is kept on the way back.
   */
  protected readonly email = form(inject(LandingService).email, path => required(path));

  protected readonly send = async (): Promise<string | undefined> => {
    // Kept in a constant because the field can change during the awaits below; the confirmation
    // must name the address that was actually used.
    const email = this.email().value();
    if (!(await this.accountService.forgotPassword(email))) return AccountMessages.FORGOT_FAILED;
    await this.router.navigateByUrl('/landing');
    // Shown only once the navigation has finished, so the confirmation appears over the sign-in
    // page.
    this.snackBar.success(AccountMessages.FORGOT_SENT + email);
    return undefined;
  };
}
