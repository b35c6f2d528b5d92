/*
 * Shows a password field that applies its rules locally and never asks the backend, since it keeps
 * the default `needsCheck`. In edit mode, a click on the locked input starts the editing, just as
 * the button at the end does. `validation` decides two things: whether the rules apply, and
 * whether the browser is told to expect a new password or the current one.
 */
import { Component, booleanAttribute, computed, input, output, signal } from '@angular/core';
import { findPasswordError } from '#domain/password/find-password-error.ts';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { FormFieldMessages } from '../form/form-error-messages.ts';
import { TextControlDirective } from '../form/text-control-directive.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { AccountFieldBase } from './account-field-base.ts';
import { PasswordTexts } from './account-field-texts.ts';
import { InlineEditActionsComponent } from './inline-edit-actions-component.ts';

/** A field for a password, which the user can make visible. */
@Component({
  selector: 'sl-password',
  imports: [FormFieldComponent, InlineEditActionsComponent, SlIconComponent, TextControlDirective],
  template: `
    <sl-form-field [field]="this">
      <input
        autocorrect="off"
        autocapitalize="off"
        [slTextControl]="this"
        [type]="isShown() ? 'text' : 'password'"
        [attr.name]="name()"
        [attr.autocomplete]="autocomplete() ?? (validation() ? 'new-password' : 'current-password')"
        [style.cursor]="canStartEditing() ? 'pointer' : null"
        (click)="canStartEditing() && startEditing()"
        (blur)="blurEvent.emit()"
      />
      @if (!isLocked() && !disabled()) {
        <button
          type="button"
          [attr.aria-label]="isShown() ? messages.HIDE_PASSWORD : messages.SHOW_PASSWORD"
          (mousedown)="$event.preventDefault()"
          (click)="isShown.set(!isShown())"
        >
          <sl-icon [iconName]="isShown() ? 'sl-hide' : 'sl-show'" />
        </button>
      }
      <sl-inline-edit-actions [field]="this" [editLabel]="texts.CHANGE" />
    </sl-form-field>
  `,
})
export class PasswordInputComponent extends AccountFieldBase {
  readonly label = computed(() => this.placeholder() || PasswordTexts.LABEL);
  /** Switch it off where a password is entered and not chosen. */
  readonly validation = input(true, { transform: booleanAttribute });
  override readonly hint = input<string>(PasswordTexts.HINT);

  /**
   * Passes on the blur of the inner input, because that event doesn't bubble to the host. Pressing
   * the visibility button doesn't cause it, as its `mousedown` is cancelled and the focus stays in
   * the input.
   */
  readonly blurEvent = output();

  /**
   * Editing lifts only the lock of edit mode. With `readonly` set, the field stays locked and a
   * click does nothing.
   */
  protected readonly canStartEditing = computed(() => this.isLocked() && !this.readonly());
  protected readonly texts = PasswordTexts;
  protected readonly messages = FormFieldMessages;
  protected readonly isShown = signal(false);
  protected override readonly errorTexts = PasswordTexts.ERRORS;

  protected override findError(text: string): string | undefined {
    // An empty text breaks no rule here. A form that needs a password has to require it itself.
    return text && this.validation() ? findPasswordError(text) : undefined;
  }
}
