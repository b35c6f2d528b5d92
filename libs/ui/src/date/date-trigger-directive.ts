import { Directive, input } from '@angular/core';
import type { DateFieldBase } from './date-field-base.ts';

/**
 * The button of a date field. It opens the calendar, and has the state of the field for screen
 * readers.
 */
@Directive({
  selector: 'button[slDateTrigger]',
  host: {
    type: 'button',
    role: 'combobox',
    'aria-haspopup': 'dialog',
    '[id]': 'field().controlId',
    '[disabled]': 'field().disabled()',
    '[attr.aria-controls]': 'field().pickerId',
    '[attr.aria-describedby]': 'field().noteId',
    '[attr.aria-expanded]': 'field().isOpen()',
    '[attr.aria-invalid]': 'field().hasError()',
    '[attr.aria-readonly]': 'field().readonly()',
    '[attr.aria-required]': 'field().required()',
    '(click)': 'field().openPicker()',
    '(keydown.arrowdown)': 'field().openPicker()',
  },
})
export class DateTriggerDirective {
  readonly field = input.required<Omit<DateFieldBase<unknown>, 'value'>>({
    alias: 'slDateTrigger',
  });
}
