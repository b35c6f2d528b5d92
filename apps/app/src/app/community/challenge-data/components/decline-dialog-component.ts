import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject, signal } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { ChallengeDataMessages } from '../challenge-data-messages.ts';

/**
 * Asks for the reason for declining a response, and closes with it. Without a result, nothing is
 * declined.
 */
@Component({
  selector: 'sl-decline-dialog',
  imports: [DialogFrameComponent, SlBtnComponent],
  template: `
    <sl-dialog-frame [heading]="messages.DECLINE_TITLE">
      <textarea
        name="declineChallengeResponse"
        rows="7"
        [attr.aria-label]="messages.REASON"
        [placeholder]="messages.DECLINE_PLACEHOLDER"
        [value]="reason()"
        (input)="type($event)"
      ></textarea>
      <sl-btn
        slDialogActions
        variant="destructive"
        icon="close"
        [canGrow]="false"
        (pressed)="layer.close(reason())"
        >{{ messages.DECLINE }}</sl-btn
      >
    </sl-dialog-frame>
  `,
  styles: `
    textarea {
      width: 100%;
      margin-top: 0.75rem;
      padding: 0.75rem 0.875rem;
      border: 1px solid var(--sl-border-control);
      border-radius: var(--sl-radius-medium);
      background: none;
      color: inherit;
      font: var(--sl-type-body-md);
      resize: vertical;
    }
  `,
})
export class DeclineDialogComponent {
  protected readonly layer = inject<DialogRef<string>>(DialogRef);
  /** Receives the typed text, so that it is still there when the dialog opens again. */
  private readonly draft = inject<{ reason: string }>(DIALOG_DATA);

  protected readonly messages = ChallengeDataMessages;
  protected readonly reason = signal(this.draft.reason);

  protected type({ target }: Event): void {
    this.reason.set((target as HTMLTextAreaElement).value);
    this.draft.reason = this.reason();
  }
}
