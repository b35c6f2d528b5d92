import {
  Directive,
  ElementRef,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
} from '@angular/core';
import { coerceBooleanAttribute } from '../attribute/coerce-boolean-attribute.ts';

const CONTROLS =
  'input:not([type="file"], [type="radio"], [type="checkbox"]), textarea, [role="combobox"], [role="textbox"]';

/** Focuses a field, or the first field inside the element, when it appears. */
@Directive({ selector: '[slAutofocus]' })
export class SlAutofocusDirective {
  readonly slAutofocus = input(true, { transform: coerceBooleanAttribute });
  /** Skips phones, where the keyboard would cover the page. */
  readonly onlyGtXs = input(false, { transform: booleanAttribute });

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      if (!this.slAutofocus() || (this.onlyGtXs() && matchMedia('(width < 37.5rem)').matches))
        return;
      (element.querySelector<HTMLElement>(CONTROLS) ?? element).focus();
    });
  }
}
