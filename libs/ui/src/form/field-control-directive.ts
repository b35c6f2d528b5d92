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
    '(blur)': 'leave($event)',
  },
})
export class FieldControlDirective {
  readonly field = input.required<Omit<FormControlBase<unknown>, 'value'>>({
    alias: 'slFieldControl',
  });

  /** A layer that opens above the field takes the focus for a while: the user has not left the field. */
  protected leave(blur: Event): void {
    const layer = layerOf((blur as FocusEvent).relatedTarget);
    if (!layer || layer === layerOf(blur.target)) this.field().touch.emit();
  }
}

const layerOf = (target: EventTarget | null): Element | null =>
  target instanceof Element ? target.closest('sl-layer') : null;
