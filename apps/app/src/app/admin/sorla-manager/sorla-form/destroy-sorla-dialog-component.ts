/*
 * Asks for the name of the Sorla before it is destroyed and enables the destructive button once
 * the typed text matches. The dialog deletes nothing itself; it only reports the answer to whoever
 * opened it. Cancel and the close icon both give false.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { type DialogAction, DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { DestroySorlaMessages as messages } from './sorla-form-messages.ts';

/** Closes with true only if the user has typed the exact name of the Sorla. */
@Component({
  selector: 'sl-destroy-sorla-dialog',
  imports: [DialogFrameComponent, FormTextInputComponent],
  template: `
    <sl-dialog-frame [heading]="messages.TITLE" [actions]="actions()" [closeIconResult]="false">
      <p>
        {{ messages.BEFORE_NAME }}<b>{{ name || messages.UNNAMED }}</b
        >{{ messages.AFTER_NAME }}
      </p>
      <sl-form-text-input
        required
        autoComplete="off"
        [label]="messages.PROMPT(expected)"
        [(value)]="typed"
      />
    </sl-dialog-frame>
  `,
  styles: `
    p {
      margin-bottom: 1rem;
      overflow-wrap: anywhere;
    }
  `,
})
export class DestroySorlaDialogComponent {
  /**
   * The opener must pass the name as `confirmDestroy` in the dialog data.
   */
  protected readonly name = inject<{ confirmDestroy: string }>(DIALOG_DATA).confirmDestroy;

  protected readonly messages = messages;
  /**
   * A Sorla without a name gets a default word instead. The prompt and the comparison both use
   * this field, so they ask for the same word.
   */
  protected readonly expected = this.name || messages.DEFAULT_WORD;
  protected readonly typed = signal('');
  /**
   * The actions are computed again with each change of the input. The comparison is strict: for
   * "North", neither "north" nor "North" with a space after it enables the button.
   */
  protected readonly actions = computed((): DialogAction<boolean>[] => [
    { label: messages.CANCEL, variant: 'outlined', result: false },
    {
      label: messages.DESTROY,
      variant: 'destructive',
      disabled: this.typed() !== this.expected,
      result: true,
    },
  ]);
}
