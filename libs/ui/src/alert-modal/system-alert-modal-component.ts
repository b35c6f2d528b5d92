/*
 * Turns the data of a modal into its buttons, timers and typed answer, and closes the dialog with
 * a result that says how it ended. The data is merged once at creation, and the text field and the
 * buttons are built from the merged copy. Pressing a button ends in one shared closing step, which
 * adds the typed text; confirming must first pass the validators. Two separate clocks may run
 * meanwhile: one dismisses the modal, the other just counts down and notifies the caller.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { NgTemplateOutlet } from '@angular/common';
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { AppColorPipe } from '../color/app-color-pipe.ts';
import { type DialogAction, DialogFrameComponent } from '../dialog/dialog-frame-component.ts';
import { SlExpansionPanelComponent } from '../expansion-panel/sl-expansion-panel-component.ts';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import {
  SYSTEM_ALERT_MODAL_DEFAULTS,
  SystemAlertCloseEventType,
  type SystemAlertModalData,
  type SystemAlertModalResult,
  SystemAlertModalType,
} from './system-alert-modal-data.ts';

const { AUTO_DISMISS, CLOSE, CLOSE_ICON, CONFIRM, SECONDARY_CONFIRM } = SystemAlertCloseEventType;

/** Opened by `SystemAlertModalService`. */
@Component({
  selector: 'sl-system-alert-modal',
  imports: [
    AppColorPipe,
    DialogFrameComponent,
    FormTextInputComponent,
    NgTemplateOutlet,
    ReactiveFormsModule,
    SlExpansionPanelComponent,
  ],
  templateUrl: './system-alert-modal-component.html',
  styleUrl: './system-alert-modal-component.css',
})
export class SystemAlertModalComponent {
  private readonly modal = inject<DialogRef<SystemAlertModalResult>>(DialogRef);
  private readonly destroyRef = inject(DestroyRef);

  private readonly given = inject<SystemAlertModalData>(DIALOG_DATA);
  /**
   * Must stand before `input` and `actions`, whose initializers read it. The given keys win even
   * if they are empty: an ERROR with `closeBtn: ''` keeps its warning icon but loses the default
   * 'Close' button.
   */
  protected readonly data: SystemAlertModalData = {
    ...SYSTEM_ALERT_MODAL_DEFAULTS[this.given.modalType ?? SystemAlertModalType.DEFAULT],
    ...this.given,
  };
  protected readonly input = new FormControl('', {
    nonNullable: true,
    validators: this.data.input?.validators ?? [],
  });
  protected readonly secondsLeft = signal<number | undefined>(undefined);
  protected readonly closeIconResult = { type: CLOSE_ICON };
  protected readonly actions = this.makeActions();

  constructor() {
    const { confirmActionBtn, hangTime, timer } = this.data;
    // An empty label counts as no button, so `confirmActionBtn: ''` still lets the modal dismiss
    // itself.
    if (hangTime && !confirmActionBtn) {
      setTimeout(() => this.modal.close({ type: AUTO_DISMISS }), hangTime);
    }
    if (timer) this.countDown(timer);
    // The typed text is lost if Escape or a press beside the modal closes it, so only the buttons
    // do.
    this.input.valueChanges.subscribe(text => {
      // Emptying the field again restores the caller's own `disableClose`.
      this.modal.disableClose = !!this.data.disableClose || !!text;
    });
  }

  private makeActions(): DialogAction<SystemAlertModalResult>[] {
    const { closeBtn, confirmActionBtn, secondaryConfirmActionBtn } = this.data;
    const actions: DialogAction<SystemAlertModalResult>[] = [
      {
        label: closeBtn ?? '',
        variant: 'text',
        isApart: !!confirmActionBtn || !!secondaryConfirmActionBtn,
        run: () => this.answer(CLOSE),
      },
      {
        label: secondaryConfirmActionBtn ?? '',
        variant: 'text',
        run: () => this.answer(SECONDARY_CONFIRM),
      },
      {
        label: confirmActionBtn ?? '',
        ...(this.data.isDestructive && { variant: 'destructive' }),
        // The other button of a refusal overrides it.
        isDefault: this.data.modalType === SystemAlertModalType.ERROR,
        run: () => this.confirm(),
      },
    ];
    // Drops the actions whose label is missing or empty.
    return actions.filter(({ label }) => label);
  }

  /**
   * An invalid text keeps the modal open and marks the field as touched, so that its error can
   * show. Without `data.input` there are no validators, so this goes straight to the answer.
   */
  protected confirm(): void {
    if (this.input.valid) this.answer(CONFIRM);
    else this.input.markAsTouched();
  }

  private answer(type: SystemAlertCloseEventType): void {
    this.modal.close({ type, inputValue: this.input.value });
  }

  private countDown(from: number): void {
    let left = from;
    // From 3, the ticks set 2, 1 and 0, and the fourth tick stops the interval and reports the
    // end. So `onTimerEnd` runs one second after the 0 appears, and `secondsLeft` stays undefined
    // during the first second.
    const ticks = setInterval(() => {
      if (left > 0) {
        this.secondsLeft.set(--left);
      } else {
        clearInterval(ticks);
        this.data.onTimerEnd?.();
      }
    }, 1000);
    // A modal that closes early must not call `onTimerEnd` later.
    this.destroyRef.onDestroy(() => clearInterval(ticks));
  }
}
