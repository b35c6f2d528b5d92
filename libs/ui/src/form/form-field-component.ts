import { Component, ViewEncapsulation, booleanAttribute, input } from '@angular/core';
import type { FormControlBase } from './form-control-base.ts';
import { FormErrorComponent } from './form-error-component.ts';

/** The frame of every field: an outline with the label, and a line for the hint or the error. */
@Component({
  selector: 'sl-form-field',
  imports: [FormErrorComponent],
  templateUrl: './form-field-component.html',
  styleUrl: './form-field-component.css',
  encapsulation: ViewEncapsulation.None,
  host: {
    '[class]': '[field().labelBackground(), field().appearance()]',
    '[class.condensed]': 'field().condensed()',
    '[class.disabled]': 'field().disabled()',
    '[class.empty]': '!open() && !field().isFilled()',
    '[class.error]': 'field().hasError()',
    '[class.open]': 'open()',
  },
})
export class FormFieldComponent {
  /** The control inside the frame. The frame shows its state. */
  readonly field = input.required<Omit<FormControlBase<unknown>, 'value'>>();
  /** Whether a panel of the field is open. The focus is in the panel then. */
  readonly open = input(false, { transform: booleanAttribute });
}
