import { Directive, input } from '@angular/core';
import type { FormControlBase } from './form-control-base.ts';

/** Connects the native control in a field with the field's label, hint, error and state. */
@Directive({
  selector: 'input[slFieldControl], textarea[slFieldControl]',
  host: {
    '[id]': 'field().controlId',
    '[disabled]': 'field().disabled()',
    '[readOnly]': 'field().isLocked()',
    '[attr.aria-describedby]': 'field().noteId',
    '[attr.aria-invalid]': 'field().hasError()',
    '[required]': 'field().required()',
    '(blur)': 'field().touch.emit()',
  },
})
export class FieldControlDirective {
  readonly field = input.required<Omit<FormControlBase<unknown>, 'value'>>({
    alias: 'slFieldControl',
  });
}
