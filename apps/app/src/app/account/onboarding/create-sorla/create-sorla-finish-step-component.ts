/*
 * Hands the agreement step a function that creates the Sorla, and covers the page with a notice
 * while it runs. `CreateSorlaService` does the creation, and its result decides how
 * `Landing2Service` leaves the flow.
 */
import { Component, inject } from '@angular/core';
import { SlModalService } from '#ui/modal/sl-modal-service.ts';
import { AgreementStepComponent } from '../steps/agreement-step-component.ts';
import { CreateSorlaService } from './create-sorla-service.ts';
import { Landing2Service } from '../landing2-service.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';
import {
  SorlaCreateSuccessModalComponent,
  type SorlaNotice,
} from '../steps/sorla-create-success-modal-component.ts';

/** Creates the Sorla, and opens it. */
@Component({
  selector: 'sl-create-sorla-finish-step',
  imports: [AgreementStepComponent],
  template: `
    <sl-agreement-step
      [button]="messages.CREATE_BUTTON"
      [failure]="messages.CREATE_FAILED"
      [create]="createSorla"
    />
  `,
})
export class CreateSorlaFinishStepComponent {
  private readonly creation = inject(CreateSorlaService);
  private readonly landing = inject(Landing2Service);
  private readonly modals = inject(SlModalService);

  protected readonly messages = OnboardingMessages;

  /**
   * An arrow function, because the template passes it on as a value and it would lose `this` as a
   * method.
   */
  protected readonly createSorla = async (): Promise<undefined> => {
    const data: SorlaNotice = {
      title: OnboardingMessages.CREATING_TITLE,
      text: OnboardingMessages.CREATING,
      sorlaName: this.landing.sorlaData().sorlaName,
      isDone: false,
    };
    const notice = this.modals.openComponent(SorlaCreateSuccessModalComponent, {
      full: true,
      animation: 'fade',
      data,
    });
    try {
      // False means that the Sorla exists but its creator isn't signed in, so they are sent to
      // sign in instead of being asked to try again. A rejection means there is no Sorla, and goes
      // on to the agreement step.
      if (await this.creation.createSorla()) await this.landing.enterSorla();
      else await this.landing.leaveForSignIn(OnboardingMessages.CREATED_SIGN_IN);
    } finally {
      // Runs on a rejection too; otherwise the notice would stay on top of the step.
      notice.close();
    }
  };
}
