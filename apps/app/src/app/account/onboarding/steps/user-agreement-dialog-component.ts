import { Component } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { OnboardingMessages, UserAgreementTexts } from '../onboarding-messages.ts';

/** Ends with true if the person agrees. The pages to read open beside what they have typed. */
@Component({
  selector: 'sl-user-agreement-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame
      image="sorla-icon.svg"
      [heading]="messages.AGREEMENT_TITLE"
      [hasCloseIcon]="false"
      [actions]="actions"
    >
      <p>
        {{ texts.AGREE
        }}<a href="legal/terms-of-service.html" target="_blank" rel="noopener">{{ texts.TERMS }}</a
        >{{ texts.AND
        }}<a href="legal/privacy-policy.html" target="_blank" rel="noopener">{{ texts.PRIVACY }}</a
        >.
      </p>
      <p>
        {{ texts.COLLECTING
        }}<a href="legal/privacy-policy.html" target="_blank" rel="noopener">{{
          texts.LEARN_MORE
        }}</a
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
