/*
 * Checks the address that belongs to the PIN, typed or named by another sign-in service, and moves
 * the stepper on when they match. Both ways end in `verifyPinEmail`, which reads the local `email`
 * signal. A match is stored as `joinEmail` in `Landing2Service`, from where `createAccount()`
 * takes it together with the PIN. A mismatch shows an error at the field until the address
 * changes.
 */
import { Component, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { FormField, email, form, required } from '@angular/forms/signals';
import type { SsoProviderInfo } from '#platform/identity/sso-sign-in.ts';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { Landing2Service } from '../landing2-service.ts';
import { Landing2StepperComponent } from '../steps/landing2-stepper-component.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';
import { SsoSignUpComponent } from '../steps/sso-sign-up-component.ts';

/** Asks for the address to which the PIN was sent. The PIN is valid only together with it. */
@Component({
  selector: 'sl-verify-pin-email-step',
  imports: [
    FormField,
    FormTextInputComponent,
    LandingFormComponent,
    SlAutofocusDirective,
    SsoSignUpComponent,
  ],
  template: `
    <sl-landing-form
      slAutofocus
      onlyGtXs
      canGoBack
      [heading]="messages.PIN_EMAIL_TITLE"
      [hint]="messages.PIN_EMAIL_HINT"
      [button]="messages.CONTINUE"
      [disabled]="address().invalid()"
      [action]="verifyPinEmail"
    >
      <sl-form-text-input
        inputType="email"
        autoComplete="email"
        [label]="messages.PIN_EMAIL_LABEL"
        [hint]="messages.PIN_EMAIL_FIELD_HINT"
        [externalError]="emailDoesNotMatch() ? messages.PIN_EMAIL_WRONG : undefined"
        [formField]="address"
      />
    </sl-landing-form>
    <sl-sso-sign-up (detached)="useIdentity($event)" />
  `,
})
export class VerifyPinEmailStepComponent {
  private readonly landing = inject(Landing2Service);
  private readonly stepper = inject(Landing2StepperComponent);
  private readonly landingForm = viewChild.required(LandingFormComponent);

  protected readonly messages = OnboardingMessages;
  /**
   * An address that has matched before comes first, for example when the person goes back to this
   * step. `||` skips the empty text that stands for none. This is read once; an identity that
   * arrives later comes in through `useIdentity()`.
   */
  private readonly email = signal(this.landing.joinEmail() || (this.landing.sso()?.email ?? ''));
  /**
   * The form writes to `email` itself, so typing also resets the refusal below. An empty or
   * malformed address keeps the button disabled.
   */
  protected readonly address = form(this.email, path => {
    required(path);
    email(path);
  });
  /** Resets when the person types another address. */
  protected readonly emailDoesNotMatch = linkedSignal({
    source: this.email,
    computation: () => false,
  });

  protected readonly verifyPinEmail = async (): Promise<undefined> => {
    const email = this.email();
    if (await this.landing.verifyPinEmail(email)) await this.stepper.nextStep();
    else this.emailDoesNotMatch.set(email === this.email());
  };

  /** The PIN may have been sent to another address than the one that the service knows. */
  protected useIdentity({ email }: SsoProviderInfo): void {
    // Some services send no address. What was typed then stays, and nothing is submitted.
    if (!email) return;
    // Comes before the submit, whose action reads this signal and would otherwise check the old
    // address.
    this.email.set(email);
    void this.landingForm().submit();
  }
}
