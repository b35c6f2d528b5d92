import { Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';
import { FieldControlDirective } from './field-control-directive.ts';
import type { FormControlBase } from './form-control-base.ts';
import { growWithText } from './grow-with-text.ts';

/** A native control whose text or number is the field's value. */
@Directive({
  selector: 'input[slTextControl], textarea[slTextControl]',
  hostDirectives: [{ directive: FieldControlDirective, inputs: ['slFieldControl: slTextControl'] }],
  host: { '(input)': 'field().enter(entered())' },
})
export class TextControlDirective<T extends string | number | null> {
  private readonly element =
    inject<ElementRef<HTMLInputElement | HTMLTextAreaElement>>(ElementRef).nativeElement;

  readonly field = input.required<FormControlBase<T>>({ alias: 'slTextControl' });

  constructor() {
    // Written only if the value differs. "1." also equals 1, and must keep its point while the user
    // types.
    afterRenderEffect(() => {
      const value = this.field().value();
      if (this.entered() !== value) this.element.value = String(value ?? '');
      if (this.element instanceof HTMLTextAreaElement) growWithText(this.element);
    });
    this.element.addEventListener('wheel', () => this.keepNumber(), { passive: true });
  }

  /**
   * Scrolling the page over a focused number field would change the number, unless the field is
   * read-only.
   */
  private keepNumber(): void {
    const { element } = this;
    if (element.type !== 'number' || element.readOnly) return;
    element.readOnly = true;
    setTimeout(() => (element.readOnly = this.field().isLocked()));
  }

  protected entered(): T {
    const { type, value } = this.element;
    if (type !== 'number') return value as T;
    return (value === '' ? null : Number(value)) as T;
  }
}
