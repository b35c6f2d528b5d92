/*
 * Creates the account from the data in `Landing2Service` when the agreement step calls for it. On
 * success a notice covers the time in which the invitation is forgotten and the application opens.
 * The order matters: the account and the notice need the invitation, so it is erased only after
 * both have read it.
 */
import { Component, inject } from '@angular/core';
import { SlModalService } from '#ui/modal/sl-modal-service.ts';
import { NOT_SIGNED_IN } from '#app/session/auth/auth-result.ts';
import { AgreementStepComponent } from '../steps/agreement-step-component.ts';
import { InvitationService } from './invitation-service.ts';
import { Landing2Service } from '../landing2-service.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';
import {
  SorlaCreateSuccessModalComponent,
  type SorlaNotice,
} from '../steps/sorla-create-success-modal-component.ts';

/** The time it takes to read the message, in milliseconds. */
const NOTICE_TIME = 2000;

/** Makes the person a member and opens the Sorla that they have joined. */
@Component({
  selector: 'sl-join-create-account-step',
  imports: [AgreementStepComponent],
  template: `
    <sl-agreement-step
      [button]="messages.JOIN_BUTTON"
      [failure]="messages.JOIN_FAILED"
      [create]="createAccount"
    />
  `,
})
export class JoinCreateAccountStepComponent {
  private readonly invitations = inject(InvitationService);
  private readonly landing = inject(Landing2Service);
  private readonly modals = inject(SlModalService);

  protected readonly messages = OnboardingMessages;

  protected readonly createAccount = async (): Promise<string | undefined> => {
    const result = await this.landing.createAccount();
    if (!result.success) {
      // The invitation stays, so the person can try again. `NOT_SIGNED_IN` is different: the
      // account exists by then and only the sign-in is missing, so the invitation is dropped and
      // they go on to the sign-in page.
      if (result.hash !== NOT_SIGNED_IN) return OnboardingMessages.JOIN_FAILED;
      await Promise.all([this.landing.leaveForSignIn(result.reason), this.invitations.forget()]);
      return undefined;
    }

    // Reads the name before `forget()` empties the signal. Afterwards it would be an empty text.
    const data: SorlaNotice = {
      title: OnboardingMessages.JOIN_SUCCESS,
      text: OnboardingMessages.JOIN_ENTERING,
      sorlaName: this.landing.invitation()?.sorlaInfo.sorlaName ?? '',
      isDone: true,
    };
    const notice = this.modals.openComponent(SorlaCreateSuccessModalComponent, {
      full: true,
      animation: 'fade',
      data,
    });
    // The time runs alongside the clean-up, not after it. If forgetting takes 300 ms, the wait is
    // still 2000 ms in all; if it takes 3000 ms, nothing is added.
    const isRead = new Promise(resolve => setTimeout(resolve, NOTICE_TIME));
    await Promise.all([this.invitations.forget(), isRead]);
    // Waits until the notice has been read, because the first page opens a dialog of its own.
    await this.landing.enterSorla();
    // Closes only now, so the notice stays up while the page behind it changes. `enterSorla()`
    // handles a failed start itself, so the notice doesn't stay open because of one.
    notice.close();
    return undefined;
  };
}
