import { Component, inject } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { PasswordInputComponent } from '#ui/account-field/password-input-component.ts';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { Landing2Service } from '../landing2-service.ts';
import { Landing2StepperComponent } from './landing2-stepper-component.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';

/** Asks for a password. People who sign in through another service skip this step. */
@Component({
  selector: 'sl-create-password-step',
  imports: [FormField, LandingFormComponent, PasswordInputComponent, SlAutofocusDirective],
  template: `
    <sl-landing-form
      slAutofocus
      onlyGtXs
      canGoBack
      [heading]="messages.PASSWORD_TITLE"
      [hint]="messages.PASSWORD_HINT"
      [button]="messages.CONTINUE"
      [disabled]="password().invalid()"
      [action]="next"
    >
      <sl-password [formField]="password" />
    </sl-landing-form>
  `,
})
export class CreatePasswordStepComponent {
  private readonly stepper = inject(Landing2StepperComponent);

  protected readonly messages = OnboardingMessages;
  protected readonly password = form(inject(Landing2Service).password, path => required(path));

  protected readonly next = async (): Promise<undefined> => {
    await this.stepper.nextStep();
  };
}
