/*
 * Asks for an event's code and passes it to the `checkInToEvent` callback in the dialog data. The
 * button and the Enter key both end in `submit`, which allows one check at a time. A refusal or a
 * failed call shows a snack bar and leaves the dialog open with the typed code, while an accepted
 * code closes it and opens the success dialog. The `checkingCode` signal ties this together: it
 * blocks repeated calls and switches the button to its loading state.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '../alert/system-alert-snack-bar-service.ts';
import { type DialogAction, DialogFrameComponent } from '../dialog/dialog-frame-component.ts';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { SlSuccessDialogService } from '../success/sl-success-dialog-service.ts';
import { EventCodeMessages } from './content-dialog-messages.ts';

export interface EventCodeCheckInDialogData {
  readonly eventReasonId: number;
  readonly eventTitle: string;
  /** An answer without an error message means that the code is right. */
  readonly checkInToEvent: (
    eventReasonId: number,
    code: string,
  ) => Promise<{ errorMessage: string }>;
}
export interface EventCodeCheckInDialogResult {
  readonly canceled?: true;
  readonly correctCode?: true;
}

/**
 * Lets people check in to an event with the code that is announced there. They can correct a wrong
 * code.
 */
@Component({
  selector: 'sl-event-code-check-in-dialog',
  imports: [DialogFrameComponent, FormTextInputComponent, LayerTitleDirective],
  template: `
    <sl-dialog-frame [actions]="actions()" [closeIconResult]="{ canceled: true }">
      <p slLayerTitle class="body-md">
        {{ messages.ENTER_CODE }} <b>{{ data.eventTitle }}</b> {{ messages.EVENT }}
      </p>
      <sl-form-text-input
        autoComplete="off"
        [label]="messages.CODE"
        [(value)]="eventCode"
        (returnPressed)="submit()"
      />
    </sl-dialog-frame>
  `,
  styles: `
    p {
      padding-right: 1.5rem;
    }
    sl-form-text-input {
      margin-top: 0.75rem;
    }
  `,
})
export class EventCodeCheckInDialogComponent {
  private readonly layer = inject<DialogRef<EventCodeCheckInDialogResult>>(DialogRef);
  private readonly monitoring = inject(Monitoring);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly successDialog = inject(SlSuccessDialogService);

  protected readonly data = inject<EventCodeCheckInDialogData>(DIALOG_DATA);
  protected readonly messages = EventCodeMessages;
  protected readonly eventCode = signal('');
  protected readonly checkingCode = signal(false);
  /**
   * Computed from the two signals, so the button follows typing and the running check without
   * further calls.
   */
  protected readonly actions = computed<DialogAction[]>(() => [
    {
      label: this.checkingCode() ? EventCodeMessages.CHECKING : EventCodeMessages.CHECK_IN,
      loading: this.checkingCode(),
      disabled: !this.eventCode(),
      run: () => void this.submit(),
    },
  ]);

  /**
   * The message of the last failed attempt, kept so that the next attempt can take it away. The
   * template doesn't read it, so it needs no signal.
   */
  private refusal?: SystemAlertSnackbarRef;

  protected async submit(): Promise<void> {
    // Enter reaches this method without going through the button, so the button's `disabled` state
    // isn't enough. The flag is set before the first `await`, which means that a second call in
    // the same moment already returns here.
    if (!this.eventCode() || this.checkingCode()) return;
    this.refusal?.dismiss();
    this.checkingCode.set(true);
    const { checkInToEvent, eventReasonId } = this.data;
    // An id of 0 counts as missing too. This is only reported: the call below still goes out with
    // the id as it is.
    if (!eventReasonId) {
      this.monitoring.capture(new Error('EventCodeCheckin happend without reasonID'));
    }
    try {
      const { errorMessage } = await checkInToEvent(eventReasonId, this.eventCode());
      if (errorMessage) {
        this.refusal = this.snackBar.error(errorMessage);
      } else {
        // The dialog closes first, so that the success dialog doesn't open on top of it.
        this.layer.close({ correctCode: true });
        this.successDialog.open({ text: EventCodeMessages.CHECKED_IN });
      }
    } catch (error) {
      // Monitoring gets the original error as the cause, while the user sees a general text.
      const message = '[EventCodeCheckInDialogComponent] submit() response error';
      this.monitoring.capture(new Error(message, { cause: error }));
      this.refusal = this.snackBar.error(EventCodeMessages.NO_ANSWER);
    } finally {
      // Runs after each outcome. Without it, a refused code could not be corrected and sent again,
      // because the guard at the top would keep returning.
      this.checkingCode.set(false);
    }
  }
}
