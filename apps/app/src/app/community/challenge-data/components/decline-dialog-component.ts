/*
 * Edits the reason directly in a draft, so closing the dialog loses nothing. The draft's key comes
 * from `declineDraftKey`, which `ChallengeResponsesService` also uses to clear it after a saved
 * decision. The button closes with the current text, and the component that opened the dialog
 * sends it.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { ChallengeDataMessages } from '../challenge-data-messages.ts';
import { declineDraftKey } from '../challenge-responses-service.ts';

/**
 * Asks for the reason for declining the response with the given context hash, and closes with it.
 * Without a result, nothing is declined. The typed text stays until somebody has decided.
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
        [value]="draft.value()"
        (input)="type($event)"
      ></textarea>
      <sl-btn
        slDialogActions
        variant="destructive"
        icon="close"
        [canGrow]="false"
        (pressed)="layer.close(draft.value())"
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
  /**
   * The string is the result. An empty one still means "decline", because the reason is optional.
   */
  protected readonly layer = inject<DialogRef<string>>(DialogRef);
  private readonly contextHash = inject<string>(DIALOG_DATA);

  protected readonly messages = ChallengeDataMessages;
  /**
   * Reopening the dialog for the same response finds the earlier text, while another response has
   * a key of its own.
   */
  protected readonly draft = injectDraft({
    key: () => declineDraftKey(this.contextHash),
    empty: () => '',
  });

  /**
   * Runs on every input event, so the draft is up to date whenever the dialog closes.
   */
  protected type({ target }: Event): void {
    this.draft.value.set((target as HTMLTextAreaElement).value);
  }
}
