/*
 * Mirrors the field's signals in the attributes of the editable element and passes its events back
 * to the field. With a label, the name comes from the element whose id is the control's id plus
 * "-label"; otherwise the placeholder serves as the name. The handlers for input matter only until
 * the editor exists, while the composition events keep the text from being replaced in mid-word.
 */
import { Directive, input } from '@angular/core';
import type { TextEditorBase } from './text-editor-base.ts';

/** Connects the editable element with its field's label, hint, error and state. */
@Directive({
  selector: '[slTextRegion]',
  host: {
    role: 'textbox',
    class: 'textarea editable',
    '[class.disabled]': 'field().disabled()',
    '[id]': 'field().controlId',
    '[style.min-height]': 'field().minHeight()',
    '[attr.data-placeholder]':
      'field().isFilled() || field().label() ? null : field().placeholder()',
    '[attr.aria-label]': 'field().label() ? null : field().placeholder()',
    '[attr.aria-labelledby]': 'field().label() ? field().controlId + "-label" : null',
    '[attr.aria-describedby]': 'field().noteId',
    '[attr.aria-disabled]': 'field().disabled()',
    '[attr.aria-invalid]': 'field().hasError()',
    '[attr.tabindex]': 'field().disabled() ? null : 0',
    '[attr.aria-required]': 'field().required()',
    '(beforeinput)': 'field().preventEarlyBreak($event)',
    '(compositionstart)': 'field().isComposing.set(true)',
    '(compositionend)': 'field().isComposing.set(false)',
    '(input)': 'field().enterEarly()',
  },
})
export class TextRegionDirective {
  readonly field = input.required<TextEditorBase>({ alias: 'slTextRegion' });
}
