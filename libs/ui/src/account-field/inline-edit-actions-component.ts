/*
 * Renders a field's state as a spinner or an icon, and offers the buttons for editing. It keeps no
 * state of its own: editing and cancelling call the field's methods, while saving emits the
 * field's `save` output. The caller then reports progress through `saveState`, which takes
 * precedence over the result of a check. The buttons are gone in the state SAVING, which also
 * covers a running check, so a text can't be saved from here before its answer is in.
 */
import { Component, input } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import type { AccountFieldBase } from './account-field-base.ts';
import { InlineEditTexts } from './account-field-texts.ts';
import { SaveState } from './save-state.ts';

/**
 * Stands at the end of a field. It shows the state of checking or saving, and the buttons for
 * editing in place.
 */
@Component({
  selector: 'sl-inline-edit-actions',
  imports: [SlIconComponent, SlSpinnerComponent],
  template: `
    @switch (field().state()) {
      @case (SaveState.SAVING) {
        <sl-spinner />
      }
      @case (SaveState.SAVED) {
        <sl-icon class="done" iconName="done" />
      }
      @case (SaveState.ERROR) {
        <sl-icon class="error" iconName="error_outline" />
      }
    }
    @if (field().editMode() && !field().readonly() && field().state() !== SaveState.SAVING) {
      @if (field().editing()) {
        <button type="button" [disabled]="!field().canSave()" (click)="save()">
          {{ texts.SAVE }}
        </button>
        <button type="button" [attr.aria-label]="texts.CANCEL" (click)="field().cancelEditing()">
          <sl-icon iconName="close-thin" />
        </button>
      } @else {
        <button type="button" (click)="field().startEditing()">
          {{ editLabel() }}
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 0.75rem;
    }
    :host(:empty) {
      display: none;
    }
    .done {
      color: var(--sl-success);
    }
    .error {
      color: var(--sl-error);
    }
    button {
      color: var(--sl-primary);
      font: var(--sl-type-label-md);
      white-space: nowrap;
    }
    button:disabled {
      color: var(--sl-text-disabled);
      cursor: default;
    }
  `,
})
export class InlineEditActionsComponent {
  readonly field = input.required<AccountFieldBase>();
  readonly editLabel = input<string>(InlineEditTexts.EDIT);

  /**
   * A template reaches only members of its class, so the constant is repeated here.
   */
  protected readonly SaveState = SaveState;
  protected readonly texts = InlineEditTexts;

  /**
   * Leaves `editing` on, so the buttons are there again if saving fails. The caller ends the
   * editing through the field's `editing` model.
   */
  protected save(): void {
    this.field().save.emit(this.field().value());
  }
}
