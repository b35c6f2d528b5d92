/*
 * Checks an invitation's PIN together with the known address and, if the route has one, a reset
 * token. The PIN lives in the landing service, where the guard of the next page looks for it. A
 * refusal marks the field, while a valid PIN stores the address and names from the answer, shows a
 * welcome and then opens the page for creating an account.
 */
import { Component, inject, linkedSignal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { ActivatedRoute, Router } from '@angular/router';
import { SlPinInputComponent } from '#ui/account-field/sl-pin-input-component.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { AccountService } from '#app/session/auth/account-service.ts';
import { AccountMessages } from './account-messages.ts';
import { LandingFormComponent } from './landing-form-component.ts';
import { LandingService } from './landing-service.ts';

/** How long the celebration is shown before the next page, in milliseconds. */
const CELEBRATION = 1000;

/** Asks people who were invited for the PIN that they have received. */
@Component({
  selector: 'sl-landing-pin',
  imports: [FormField, LandingFormComponent, SlPinInputComponent],
  template: `
    <sl-landing-form
      canGoBack
      [heading]="messages.PIN_TITLE"
      [disabled]="pin().invalid()"
      [action]="check"
    >
      <sl-pin
        [placeholder]="messages.PIN_PLACEHOLDER"
        [hint]="messages.PIN_HINT"
        [error]="error()"
        [formField]="pin"
      />
    </sl-landing-form>
  `,
})
export default class LandingPinComponent {
  private readonly accountService = inject(AccountService);
  private readonly landing = inject(LandingService);
  private readonly router = inject(Router);
  private readonly success = inject(SlSuccessDialogService);

  /**
   * Only the route `pin/:resetToken` supplies it; on the plain `pin` route it is undefined.
   */
  private readonly resetToken = inject(ActivatedRoute).snapshot.params['resetToken'] as
    string | undefined;

  protected readonly messages = AccountMessages;
  /**
   * The form edits the service's own signal, so the PIN needs no copying before the next page.
   */
  protected readonly pin = form(this.landing.pin, path => required(path));
  /**
   * Falls back to an empty text whenever the PIN changes, so a refusal disappears as soon as
   * somebody types on.
   */
  protected readonly error = linkedSignal({ source: this.landing.pin, computation: () => '' });

  protected readonly check = async (): Promise<undefined> => {
    const pin = this.pin().value();
    const { valid, email, personName, sorlaName } = await this.accountService.checkPin(
      pin,
      this.landing.email(),
      this.resetToken,
    );
    if (!valid) {
      // The field stays editable during the check. If 62100000 was sent and the field now holds
      // 62100001, the refusal is about the old PIN and is dropped.
      if (pin === this.pin().value()) this.error.set('incorrect');
      return;
    }
    this.landing.email.set(email);
    this.landing.greet({ personName, sorlaName });
    this.success.open({ text: AccountMessages.PIN_WELCOME });
    await new Promise(resolve => setTimeout(resolve, CELEBRATION));
    await this.router.navigateByUrl('/landing/create');
  };
}
