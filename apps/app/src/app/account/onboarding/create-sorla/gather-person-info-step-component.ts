/*
 * Collects the name and e-mail address of the creator, either typed into the form or taken from an
 * SSO identity. The form works on `Landing2Service`, where the later steps find the data. On
 * creation the step also passes the type of Sorla from its route to `ActiveCampaignStageService`,
 * whose reports are dropped while no type is set.
 */
import { Component, inject, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { SsoProviderInfo } from '#platform/identity/sso-sign-in.ts';
import { EmailTexts } from '#ui/account-field/account-field-texts.ts';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { ActiveCampaignStageService } from './active-campaign-stage-service.ts';
import { Landing2Service } from '../landing2-service.ts';
import { Landing2StepperComponent } from '../steps/landing2-stepper-component.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';
import { PersonalInfoFormComponent } from '../steps/personal-info-form-component.ts';
import { personalInfoForm } from '../steps/personal-info-form.ts';
import { SsoSignUpComponent } from '../steps/sso-sign-up-component.ts';

/** Asks for the data of the Sorla's future owner. */
@Component({
  selector: 'sl-gather-person-info-step',
  imports: [
    LandingFormComponent,
    PersonalInfoFormComponent,
    SlAutofocusDirective,
    SsoSignUpComponent,
  ],
  template: `
    <sl-landing-form
      slAutofocus
      onlyGtXs
      canGoBack
      [heading]="messages.ACCOUNT_TITLE"
      [button]="messages.NEXT_STEP"
      [disabled]="fields().invalid()"
      [action]="next"
    >
      <sl-personal-info-form
        [fields]="fields"
        [emailHint]="landing.isEmailVouchedFor() ? '' : messages.ACCOUNT_EMAIL_HINT"
      />
    </sl-landing-form>
    <sl-sso-sign-up (detached)="useIdentity($event)" />
  `,
})
export class GatherPersonInfoStepComponent {
  private readonly stepper = inject(Landing2StepperComponent);
  /**
   * Can be read only once the view exists. `useIdentity` runs on an event from the template, so it
   * is there by then.
   */
  private readonly landingForm = viewChild.required(LandingFormComponent);

  protected readonly landing = inject(Landing2Service);
  protected readonly messages = OnboardingMessages;
  protected readonly fields = personalInfoForm(this.landing);

  constructor() {
    // The cast is not checked at runtime: each route that shows this step has to provide
    // `sorlaType` in its data.
    const { sorlaType } = inject(ActivatedRoute).snapshot.data as { sorlaType: string };
    inject(ActiveCampaignStageService).enteredFlowStage(sorlaType);
  }

  /**
   * Resolves to an error text if the address is taken, and the stepper then stays where it is.
   * Undefined means that the step is done.
   */
  protected readonly next = async (): Promise<string | undefined> => {
    if (await this.landing.isEmailTaken()) return EmailTexts.ERRORS.emailTaken;
    await this.stepper.nextStep();
    return undefined;
  };

  protected useIdentity(info: SsoProviderInfo): void {
    // Submits for the person only if the identity filled in everything. If, say, the last name is
    // missing, they stay on the form and complete it themselves.
    if (info.email && info.firstName && info.lastName) void this.landingForm().submit();
  }
}
