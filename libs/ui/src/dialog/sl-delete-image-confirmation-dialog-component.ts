/*
 * Asks a fixed question before an image is deleted and answers with a boolean. It injects no data,
 * so its texts all come from `DialogMessages`. Cancel and the close icon both give false.
 */
import { Component } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from './dialog-frame-component.ts';
import { DialogMessages } from './dialog-messages.ts';

@Component({
  selector: 'sl-delete-image-confirmation-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame
      [heading]="messages.DELETE_IMAGE"
      [message]="messages.DELETE_IMAGE_QUESTION"
      [actions]="actions"
      [closeIconResult]="false"
    />
  `,
})
export class SlDeleteImageConfirmationDialogComponent {
  protected readonly messages = DialogMessages;
  protected readonly actions: DialogAction<boolean>[] = [
    { label: DialogMessages.CANCEL, variant: 'text', result: false },
    { label: DialogMessages.DELETE, variant: 'destructive', result: true },
  ];
}
