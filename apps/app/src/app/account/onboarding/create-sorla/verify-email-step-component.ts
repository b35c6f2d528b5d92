/*
 * Sends a code to the person's address when the step opens, checks what they enter, and then moves
 * the stepper on. The code and the verified state live in `Landing2Service`, so they outlast this
 * component, and the code is there for the creation request later on. `incorrectCode` links the
 * check to the form: it blocks the button and shows the error until the code changes. Each mail
 * goes through `sendCode`, which deals with its own failures.
 */
import { Component, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { FormField, disabled, form, minLength, required } from '@angular/forms/signals';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { LandingFormComponent } from '#app/account/landing/landing-form-component.ts';
import { ActiveCampaignStageService } from './active-campaign-stage-service.ts';
import { CodeInputComponent } from './code-input-component.ts';
import { Landing2Service } from '../landing2-service.ts';
import { Landing2StepperComponent } from '../steps/landing2-stepper-component.ts';
import { OnboardingMessages } from '../onboarding-messages.ts';

/**
 * Used both for the number of boxes and for the minimum length, which have to agree: with fewer
 * boxes than the minimum, no code could ever be valid.
 */
const CODE_DIGIT_COUNT = 4;

/** Verifies the person's e-mail address with a code that is sent to it. */
@Component({
  selector: 'sl-verify-email-step',
  imports: [
    CodeInputComponent,
    FormField,
    LandingFormComponent,
    SlAutofocusDirective,
    SlBtnComponent,
  ],
  template: `
    <sl-landing-form
      slAutofocus
      onlyGtXs
      canGoBack
      [heading]="messages.VERIFY_TITLE"
      [button]="messages.CONTINUE"
      [disabled]="!isVerified() && (code().invalid() || incorrectCode())"
      [action]="verifyEmail"
    >
      <p>
        {{ messages.VERIFY_HINT }}<b>{{ landing.personalData().email }}</b>
      </p>
      <sl-code-input
        [label]="messages.VERIFY_LABEL"
        [digitCount]="codeDigitCount"
        [externalError]="incorrectCode() ? messages.VERIFY_WRONG : undefined"
        [formField]="code"
      />
    </sl-landing-form>
    @if (!isVerified()) {
      <footer>
        @if (canPaste) {
          <sl-btn variant="text" size="small" (pressed)="pasteCode()">
            {{ messages.VERIFY_PASTE }}
          </sl-btn>
        }
        <sl-btn variant="text" size="small" [loading]="codeResending()" (pressed)="resendCode()">
          {{ messages.VERIFY_RESEND }}
        </sl-btn>
      </footer>
    }
  `,
  styles: `
    footer {
      display: flex;
      justify-content: center;
      gap: 0.5rem;
      margin-top: 1rem;
    }
  `,
})
export class VerifyEmailStepComponent {
  private readonly crm = inject(ActiveCampaignStageService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly stepper = inject(Landing2StepperComponent);
  private readonly success = inject(SlSuccessDialogService);
  private readonly failures = inject(FailureService);

  protected readonly messages = OnboardingMessages;
  protected readonly codeDigitCount = CODE_DIGIT_COUNT;
  protected readonly landing = inject(Landing2Service);
  /** After going back to this step, the person need not verify the address again. */
  protected readonly isVerified = this.landing.isEmailVerified;
  /**
   * The second test depends on the first, because `in` throws if `navigator.clipboard` is
   * undefined. Without `readText` the paste button is not shown.
   */
  protected readonly canPaste = 'clipboard' in navigator && 'readText' in navigator.clipboard;
  protected readonly codeResending = signal(false);

  private readonly codeInput = viewChild.required(CodeInputComponent);
  protected readonly code = form(this.landing.emailVerificationCode, path => {
    required(path);
    minLength(path, CODE_DIGIT_COUNT);
    // A verified code can no longer be edited. The button has to ignore the state of the field
    // from then on, which is why its condition tests `isVerified` first.
    disabled(path, { when: () => this.isVerified() });
  });
  /** Resets when the person changes the code. */
  protected readonly incorrectCode = linkedSignal({
    source: this.landing.emailVerificationCode,
    // The result is false for any code. What matters is that a new value of the source discards
    // the value that was set by hand.
    computation: () => false,
  });

  constructor() {
    // In both cases no new mail is sent, and the code in the field is kept.
    if (this.isVerified() || this.landing.resumesVerification()) return;
    // Clear the field before the call: the mail may arrive before its answer.
    this.landing.emailVerificationCode.set('');
    // Needs no `catch`, since `sendCode` shows a failure itself and resolves to false.
    void this.sendCode();
  }

  protected readonly verifyEmail = async (): Promise<undefined> => {
    // Somebody who comes back after verifying goes straight on, without a second check, report or
    // success message.
    if (!this.isVerified()) {
      const code = this.code().value();
      if (!(await this.landing.verifyEmail())) {
        // The person may edit the code while the check is running. If 1234 was refused but the
        // field now holds 1235, the answer says nothing about the new code, so it isn't marked as
        // wrong.
        this.incorrectCode.set(code === this.code().value());
        return;
      }
      const { email, firstName, lastName } = this.landing.personalData();
      // Returns at once and never fails, so the CRM can't hold up the step.
      this.crm.verifiedEmailStage({ email, firstName, lastName });
      this.success.open({ text: OnboardingMessages.VERIFY_DONE });
    }
    await this.stepper.nextStep();
  };

  protected async resendCode(): Promise<void> {
    // The press took the focus from the empty field, which is no reason for an error.
    this.code().reset();
    // The failure has already been shown, and the code that was entered stays.
    if (!(await this.sendCode())) return;
    this.landing.emailVerificationCode.set('');
    this.snackBar.success(OnboardingMessages.VERIFY_RESENT);
  }

  protected async pasteCode(): Promise<void> {
    // The browser may refuse access to the clipboard. That becomes an empty text, which ends in
    // the same message as a text without digits.
    const text = await navigator.clipboard.readText().catch(() => '');
    if (!this.codeInput().paste(text)) this.snackBar.error(OnboardingMessages.VERIFY_PASTE_FAILED);
  }

  /**
   * Resolves to whether the mail was sent, and doesn't reject. The first mail also passes through
   * here, so the resend button shows as loading during that one too.
   */
  private async sendCode(): Promise<boolean> {
    this.codeResending.set(true);
    try {
      await this.landing.sendVerificationCode();
      return true;
    } catch (error) {
      this.failures.show(OnboardingMessages.VERIFY_SEND_FAILED, error);
      return false;
    } finally {
      // Runs on success and on failure, so the button doesn't stay in its loading state.
      this.codeResending.set(false);
    }
  }
}
