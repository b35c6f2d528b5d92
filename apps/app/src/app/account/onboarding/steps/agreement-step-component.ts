import { Component, DestroyRef, afterNextRender, inject, input, viewChild } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { Landing2StepperComponent } from './landing2-stepper-component.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';
import { UserAgreementDialogComponent } from './user-agreement-dialog-component.ts';

/**
 * The last step of every flow. It asks for consent to the user agreement before it creates
 * anything.
 */
@Component({
  selector: 'sl-agreement-step',
  imports: [LandingFormComponent],
  template: `
    <sl-landing-form
      canGoBack
      [heading]="messages.AGREEMENT_TITLE"
      [hint]="messages.AGREEMENT_NEEDED"
      [button]="button()"
      [failure]="failure()"
      [action]="finish"
    />
  `,
})
export class AgreementStepComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly overlayHost = inject(OverlayHost);
  private readonly stepper = inject(Landing2StepperComponent);
  private readonly landingForm = viewChild.required(LandingFormComponent);
  private hasAgreed = false;

  readonly button = input.required<string>();
  readonly failure = input.required<string>();
  /** Resolves to the message of a refusal, or to undefined after a success. */
  readonly create = input.required<() => Promise<string | undefined>>();

  protected readonly messages = OnboardingMessages;

  constructor() {
    afterNextRender(() => void this.landingForm().submit());
  }

  protected readonly finish = async (): Promise<string | undefined> => {
    this.hasAgreed ||= await this.askForAgreement();
    if (this.hasAgreed) return this.create()();
    if (!this.destroyRef.destroyed) await this.stepper.previousStep();
    return undefined;
  };

  private async askForAgreement(): Promise<boolean> {
    const dialog = this.overlayHost.openDialog<boolean>(UserAgreementDialogComponent);
    const stopWatching = this.destroyRef.onDestroy(() => dialog.close());
    const answer = await firstValueFrom(dialog.closed);
    if (!this.destroyRef.destroyed) stopWatching();
    return answer === true;
  }
}
