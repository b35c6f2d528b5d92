/*
 * Shows the name and logo from the invitation that `Landing2Service` holds, and asks whether to go
 * on with it. Confirming moves the surrounding stepper one step further and leaves the invitation
 * in place for the later steps. Declining erases it and returns to the choice of how to start.
 */
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { InvitationService } from './invitation-service.ts';
import { Landing2Service } from '../landing2-service.ts';
import { Landing2StepperComponent } from '../steps/landing2-stepper-component.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';

/** Shows which Sorla the code or PIN belongs to. */
@Component({
  selector: 'sl-confirm-sorla-step',
  imports: [LandingFormComponent, SlBtnComponent],
  template: `
    <sl-landing-form
      canGoBack
      [heading]="messages.CONFIRM_TITLE"
      [hint]="messages.CONFIRM_HINT"
      [button]="messages.CONFIRM_YES"
      [action]="confirm"
    >
      <img alt="" [src]="logo()" />
      <p>
        {{ messages.CONFIRM_TEXT }}<b>{{ info()?.sorlaName }}</b
        >.
      </p>
    </sl-landing-form>
    <sl-btn variant="text" wide (pressed)="leave()">{{ messages.CONFIRM_NO }}</sl-btn>
  `,
  styles: `
    img {
      justify-self: center;
      max-width: 100%;
      height: 5rem;
    }
    p {
      text-align: center;
    }
    sl-btn {
      margin-top: 0.5rem;
    }
  `,
})
export class ConfirmSorlaStepComponent {
  private readonly invitations = inject(InvitationService);
  private readonly landing = inject(Landing2Service);
  private readonly router = inject(Router);
  private readonly stepper = inject(Landing2StepperComponent);

  protected readonly messages = OnboardingMessages;
  protected readonly info = computed(() => this.landing.invitation()?.sorlaInfo);
  /**
   * `||` rather than `??`, because a missing invitation or logo ends up as an empty text here, and
   * that has to lead to the icon as well.
   */
  protected readonly logo = computed(
    () => toAssetUrl(this.info()?.sorlaLogo ?? '') || 'sorla-icon.svg',
  );

  protected readonly confirm = async (): Promise<undefined> => {
    await this.stepper.nextStep();
  };

  protected async leave(): Promise<void> {
    // Has to come before the navigation. As long as the invitation is held or stored, `restore()`
    // finds it, and `invitationGuard` would let people back into the Sorla that they have just
    // declined.
    await this.invitations.forget();
    await this.router.navigateByUrl('/landing2/join/choice');
  }
}
