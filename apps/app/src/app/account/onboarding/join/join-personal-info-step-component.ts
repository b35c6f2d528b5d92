/*
 * Collects the personal data of somebody who joins with a code, either typed or taken over from
 * another sign-in service. The form is built on the shared `Landing2Service`, whose `personalData`
 * is what `createAccount()` later sends. Going on checks the address first and then moves the
 * surrounding stepper. The Sorla's details come from the invitation, which may be undefined.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { EmailTexts } from '#ui/account-field/account-field-texts.ts';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { Landing2Service } from '../landing2-service.ts';
import { Landing2StepperComponent } from '../steps/landing2-stepper-component.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';
import { PersonalInfoFormComponent } from '../steps/personal-info-form-component.ts';
import { personalInfoForm } from '../steps/personal-info-form.ts';
import { SsoSignUpComponent } from '../steps/sso-sign-up-component.ts';

/** Asks people who join with a code for their personal data. */
@Component({
  selector: 'sl-join-personal-info-step',
  imports: [
    LandingFormComponent,
    PersonalInfoFormComponent,
    RouterLink,
    SlAutofocusDirective,
    SsoSignUpComponent,
  ],
  template: `
    <sl-landing-form
      slAutofocus
      onlyGtXs
      canGoBack
      [heading]="messages.JOIN_INFO_TITLE"
      [hint]="messages.JOIN_INFO_HINT"
      [button]="messages.CONTINUE"
      [disabled]="fields().invalid()"
      [action]="next"
    >
      <sl-personal-info-form [fields]="fields" [sorla]="landing.invitation()?.sorlaInfo" />
    </sl-landing-form>
    <sl-sso-sign-up />
    <p>
      {{ messages.JOIN_WRONG_SPOT }} <a routerLink="/landing">{{ messages.JOIN_TAKE_BACK }}</a>
    </p>
  `,
  styles: `
    p {
      margin-top: 1.25rem;
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
      text-align: center;
    }
    a {
      text-decoration: underline;
    }
  `,
})
export class JoinPersonalInfoStepComponent {
  private readonly stepper = inject(Landing2StepperComponent);

  protected readonly messages = OnboardingMessages;
  /**
   * Has to stand above `fields`, since initializers run in order and the form is built from it.
   */
  protected readonly landing = inject(Landing2Service);
  protected readonly fields = personalInfoForm(this.landing, { isJoining: true });

  /**
   * Resolves to the text of the refusal, or to undefined when the stepper has moved on.
   */
  protected readonly next = async (): Promise<string | undefined> => {
    // Asks the regions only about an address that another service has named. For a typed one
    // `isEmailTaken()` returns false at once, because its field has checked it already. An address
    // from a service can't be edited here, so this is the place where a taken one is noticed.
    if (await this.landing.isEmailTaken()) return EmailTexts.ERRORS.emailTaken;
    await this.stepper.nextStep();
    return undefined;
  };
}
