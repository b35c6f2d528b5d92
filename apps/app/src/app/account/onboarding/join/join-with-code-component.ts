import { Component, afterNextRender, inject, input, linkedSignal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { LandingService } from '#app/account/landing/landing-service.ts';
import { LegalComponent } from '#app/account/landing/legal-component.ts';
import { InvitationService } from './invitation-service.ts';
import { Landing2Service } from '../landing2-service.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';

const CODE_LENGTH = 8;

/** Asks for a code or PIN. The links in invitations contain it. */
@Component({
  selector: 'sl-join-with-code',
  imports: [FormTextInputComponent, LandingFormComponent, LegalComponent],
  template: `
    <sl-landing-form
      #form
      canGoBack
      [heading]="messages.JOIN_TITLE"
      [hint]="messages.JOIN_HINT"
      [disabled]="!text().trim()"
      [action]="checkCodeOrPin"
    >
      <sl-form-text-input
        name="pinOrCode"
        autoComplete="off"
        required
        [readonly]="form.loading()"
        [label]="messages.JOIN_LABEL"
        [externalError]="refusal()"
        [(value)]="text"
      />
    </sl-landing-form>
    <sl-legal [lead]="messages.AGREE" />
  `,
})
export class JoinWithCodeComponent {
  private readonly invitations = inject(InvitationService);
  private readonly landing = inject(Landing2Service);
  private readonly router = inject(Router);
  private readonly signInPage = inject(LandingService);

  // The code from the link of an invitation.
  readonly code = input<string>();
  readonly pin = input<string>();
  readonly email = input('', { transform: decodeAddress });

  protected readonly messages = OnboardingMessages;
  protected readonly text = linkedSignal(
    () => this.pin() || this.code()?.slice(0, CODE_LENGTH) || '',
  );
  /** Resets when the person corrects the code. */
  protected readonly refusal = linkedSignal<string, string | undefined>({
    source: this.text,
    computation: () => undefined,
  });
  private readonly landingForm = viewChild.required(LandingFormComponent);

  constructor() {
    afterNextRender(() => {
      if (this.text()) void this.landingForm().submit();
    });
  }

  protected readonly checkCodeOrPin = async (): Promise<undefined> => {
    const invitation = await this.invitations.verifyPinOrCode(this.text());
    if (invitation === 'stays') return;
    if (!invitation) {
      const isFromLink = this.text() === this.pin();
      // They may have joined already, and then go back to sign in.
      if (isFromLink) this.signInPage.email.set(this.email());
      this.refusal.set(isFromLink ? this.messages.JOIN_USED : this.messages.JOIN_UNKNOWN);
      return;
    }
    // Replaces the entry of an invitation's link. Otherwise going back would follow the link again,
    // and its PIN would stay in the history.
    const replaceUrl = !!(this.pin() || this.code());
    if (invitation.kind === 'code') {
      await this.router.navigateByUrl('/landing2/join/sorla', { replaceUrl });
      return;
    }
    const email = this.email();
    const step = email && (await this.landing.verifyPinEmail(email)) ? 1 : 0;
    await this.router.navigate(['/landing2/join/pin'], { queryParams: { step }, replaceUrl });
  };
}

/** Some mails encode the address twice. */
function decodeAddress(text = ''): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
