/*
 * Collects a PIN, has KioskPinService check it and hands the verdict to the opener as the dialog's
 * result. A rejected PIN or a failed check keeps the dialog open with an error at the field, which
 * goes away with the next edit. Alternatively, the user can have the PIN mailed. Typing, checking
 * and mailing each restart a countdown, and when it runs out the dialog closes with false.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, effect, inject, linkedSignal, signal } from '@angular/core';
import { KioskPinService } from '#app/shared/kiosk-setup/kiosk-pin-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { withReason } from '#ui/failure/failure-reason.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { injectSecondsLeft } from './inject-seconds-left.ts';
import { KioskMessages } from './kiosk-messages.ts';

/** Asks for the kiosk's PIN, and closes with true after the right one. */
@Component({
  selector: 'sl-kiosk-pin-dialog',
  imports: [DialogFrameComponent, FormTextInputComponent, SlBtnComponent],
  template: `
    <sl-dialog-frame [heading]="messages.PIN_TITLE" [message]="messages.PIN_BODY">
      <form id="kiosk-pin" (submit)="submit($event)">
        <sl-form-text-input
          inputMode="numeric"
          autoComplete="off"
          [label]="messages.PIN_LABEL"
          [externalError]="error()"
          [(value)]="pin"
        />
      </form>
      <ng-container slDialogActions>
        <sl-btn variant="text" [loading]="sending.isRunning()" (pressed)="sendPin()">
          {{ messages.EMAIL_PIN }}
        </sl-btn>
        <sl-btn
          attrType="submit"
          attrFormId="kiosk-pin"
          [disabled]="!pin()"
          [loading]="isChecking()"
          >{{ actionLabel }}</sl-btn
        >
      </ng-container>
    </sl-dialog-frame>
  `,
  styles: `
    form {
      margin-top: 0.75rem;
    }
    /* In a password field, browsers offer students the PIN that a teacher has saved. */
    form ::ng-deep input {
      -webkit-text-security: disc;
    }
  `,
})
export class KioskPinDialogComponent {
  private readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  private readonly pinService = inject(KioskPinService);
  private readonly failures = inject(FailureService);

  protected readonly messages = KioskMessages;
  protected readonly actionLabel = inject<string>(DIALOG_DATA);
  protected readonly pin = signal('');
  /**
   * Writable, but falls back to undefined whenever the PIN changes. After a wrong 1234, deleting
   * the 4 already removes the message.
   */
  protected readonly error = linkedSignal<string, string | undefined>({
    source: this.pin,
    computation: () => undefined,
  });
  /**
   * Blocks a second submission while a check runs, and restarts the countdown when it changes.
   */
  protected readonly isChecking = signal(false);
  protected readonly sending = injectCallRunner();
  /** Nobody can scan while the dialog is open, so it closes by itself after a while. */
  private readonly secondsLeft = injectSecondsLeft(() => [
    this.pin(),
    this.isChecking(),
    this.sending.isRunning(),
  ]);

  constructor() {
    // Runs again with each new number of seconds. Left untouched for 29.9 seconds, the dialog
    // still has 30 - 29 = 1 second, and at 30 seconds the value is 0 and it closes.
    effect(() => {
      if (!this.secondsLeft()) this.dialog.close(false);
    });
  }

  protected async submit(event: Event): Promise<void> {
    // Otherwise the browser would submit the form itself and reload the page.
    event.preventDefault();
    // Repeats the conditions of the button, because a form can also be submitted from the
    // keyboard.
    if (!this.pin() || this.isChecking()) return;
    this.isChecking.set(true);
    // Needed for a second try with the same PIN: the source signal does not change then, so the
    // old message would stay during the check.
    this.error.set(undefined);
    try {
      if (await this.pinService.validatePin(this.pin())) this.dialog.close(true);
      else this.error.set(KioskMessages.PIN_WRONG);
    } catch (error) {
      // A failed check says nothing about the PIN, so it is reported and shown with its reason
      // instead of as a wrong PIN.
      this.failures.report(error);
      this.error.set(withReason(KioskMessages.PIN_CHECK_FAILED, error));
    }
    // Reached after a verdict as well as after a failure, since the catch does not rethrow.
    // Without it, no further try would be possible.
    this.isChecking.set(false);
  }

  protected async sendPin(): Promise<void> {
    // The runner receives both texts, so the outcome of mailing is not shown as an error of the
    // PIN field.
    await this.sending.run(() => this.pinService.requestPin(), {
      failed: KioskMessages.PIN_NOT_SENT,
      succeeded: KioskMessages.PIN_SENT,
    });
  }
}
