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
    >
      @if (data?.details; as details) {
        <p>{{ details }}</p>
      }
    </sl-dialog-frame>
  `,
  styles: `
    p {
      color: var(--sl-text-muted);
    }
  `,
})
export class SlCancelConfirmDialogComponent {
  /** `details` stand below the text, as a paragraph of their own. */
  protected readonly data = inject<{ title?: string; text?: string; details?: string } | null>(
    DIALOG_DATA,
  );
  protected readonly actions: DialogAction<boolean>[] = [
    { label: DialogMessages.CANCEL, variant: 'text', result: false },
    { label: DialogMessages.CONFIRM, result: true },
  ];
}
