import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from './dialog-frame-component.ts';
import { DialogMessages } from './dialog-messages.ts';

/** Asks whether to continue. Any result except true means no. */
@Component({
  selector: 'sl-cancel-confirm-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame
      [heading]="data?.title"
      [message]="data?.text"
      [actions]="actions"
      [closeIconResult]="false"
    />
  `,
})
export class SlCancelConfirmDialogComponent {
  protected readonly data = inject<{ title?: string; text?: string } | null>(DIALOG_DATA);
  protected readonly actions: DialogAction<boolean>[] = [
    { label: DialogMessages.CANCEL, variant: 'text', result: false },
    { label: DialogMessages.CONFIRM, result: true },
  ];
}
