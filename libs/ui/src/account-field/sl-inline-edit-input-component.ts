/*
 * Offers editing in place for a text without rules. It keeps the default `needsCheck`, so the
 * backend is never asked.
 */
import { Component, input } from '@angular/core';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { TextControlDirective } from '../form/text-control-directive.ts';
import { AccountFieldBase } from './account-field-base.ts';
import { InlineEditActionsComponent } from './inline-edit-actions-component.ts';

/** A text that is edited in place and then saved. */
@Component({
  selector: 'sl-inline-edit-input',
  imports: [FormFieldComponent, InlineEditActionsComponent, TextControlDirective],
  template: `
    <sl-form-field [field]="this">
      <input
        [slTextControl]="this"
        [attr.name]="name()"
        [placeholder]="label() ? '' : placeholder()"
      />
      <sl-inline-edit-actions [field]="this" />
    </sl-form-field>
  `,
})
export class SlInlineEditInputComponent extends AccountFieldBase {
  /**
   * Without a label, the input shows the placeholder instead.
   */
  readonly label = input('');

  /**
   * The base class demands this method. Returning undefined accepts any text, even an empty one.
   */
  protected override findError(): undefined {
    return undefined;
  }
}
