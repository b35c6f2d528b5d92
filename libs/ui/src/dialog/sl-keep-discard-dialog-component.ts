import { Component, booleanAttribute, computed, input } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from './dialog-frame-component.ts';
import { DialogMessages } from './dialog-messages.ts';

/** Asks what to do with a draft. If the dialog is closed without an answer, the page stays open. */
@Component({
  selector: 'sl-keep-discard-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame
      [heading]="messages.KEEP_DRAFT_QUESTION"
      [message]="message()"
      [actions]="actions()"
    />
  `,
})
export class SlKeepDiscardDialogComponent {
  /** Says what is lost in either case. */
  readonly message = input<string>();
  readonly disableSaveButton = input(false, { transform: booleanAttribute });

  protected readonly messages = DialogMessages;
  protected readonly actions = computed<DialogAction<'discard' | 'keep'>[]>(() => [
    { label: DialogMessages.DISCARD, variant: 'text', result: 'discard' },
    {
      label: DialogMessages.KEEP_DRAFT,
      result: 'keep',
      isDefault: true,
      disabled: this.disableSaveButton(),
    },
  ]);
}
