import { Component } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { LegalLinkDirective } from '#app/account/landing/legal-link-directive.ts';
import { OnboardingMessages, UserAgreementTexts } from '../onboarding-messages.ts';

/**
 * Closes with true if the person agrees. The linked pages open in another tab, so that what was
 * typed stays.
 */
@Component({
  selector: 'sl-user-agreement-dialog',
  imports: [DialogFrameComponent, LegalLinkDirective],
  template: `
    <sl-dialog-frame
      image="sorla-icon.svg"
      [heading]="messages.AGREEMENT_TITLE"
      [hasCloseIcon]="false"
      [actions]="actions"
    >
      <p>
        {{ texts.AGREE }}<a slLegalLink="terms-of-service">{{ texts.TERMS }}</a
        >{{ texts.AND }}<a slLegalLink="privacy-policy">{{ texts.PRIVACY }}</a
        >.
      </p>
      <p>
        {{ texts.COLLECTING }}<a slLegalLink="privacy-policy">{{ texts.LEARN_MORE }}</a
        >.
      </p>
    </sl-dialog-frame>
  `,
  styles: `
    a {
      text-decoration: underline;
    }
  `,
})
export class UserAgreementDialogComponent {
  protected readonly messages = OnboardingMessages;
  protected readonly texts = UserAgreementTexts;
  protected readonly actions: DialogAction<boolean>[] = [
    { label: OnboardingMessages.AGREEMENT_DECLINE, variant: 'text', result: false },
    { label: OnboardingMessages.AGREEMENT_ACCEPT, result: true },
  ];
}
