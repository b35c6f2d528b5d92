/*
 * Closes with an object instead of a boolean, so the caller checks `confirmed` or `cancelled`. The
 * injected text is optional and decides both the heading and the confirming button.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from './dialog-frame-component.ts';
import { DialogMessages } from './dialog-messages.ts';

export interface ConfirmationDialogData {
  readonly text?: { readonly description?: string; readonly deleteBtn?: string };
}
export interface ConfirmationDialogResult {
  readonly confirmed?: true;
  readonly cancelled?: true;
}

/** Asks for confirmation before something is deleted or archived. */
@Component({
  selector: 'sl-confirmation-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame
      [heading]="text?.description || messages.DEFAULT_MESSAGE"
      [hasCloseIcon]="false"
      [actions]="actions"
    />
  `,
})
export class SlConfirmationDialogComponent {
  protected readonly text = inject<ConfirmationDialogData | null>(DIALOG_DATA)?.text;
  protected readonly messages = DialogMessages;
  /**
   * Reads `this.text`, so it must stay below that field. With `deleteBtn: 'Archive'` the second
   * button says "Archive" and is destructive. Without a label it falls back to CONFIRM and is
   * filled.
   */
  protected readonly actions: DialogAction<ConfirmationDialogResult>[] = [
    { label: DialogMessages.CANCEL, variant: 'text', result: { cancelled: true } },
    {
      label: this.text?.deleteBtn || DialogMessages.CONFIRM,
      variant: this.text?.deleteBtn ? 'destructive' : 'filled',
      result: { confirmed: true },
    },
  ];
}
