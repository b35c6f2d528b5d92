import {
  ApplicationRef,
  Directive,
  ElementRef,
  afterRenderEffect,
  inject,
  input,
} from '@angular/core';
import { FieldControlDirective } from './field-control-directive.ts';
import type { FormControlBase } from './form-control-base.ts';
import { growWithText } from './grow-with-text.ts';

/** A native control whose text, or number, is the field's value. */
@Directive({
  selector: 'input[slTextControl], textarea[slTextControl]',
  hostDirectives: [{ directive: FieldControlDirective, inputs: ['slFieldControl: slTextControl'] }],
  host: {
    '(input)': 'field().enter(entered())',
    // The browser submits nothing while the form's button is disabled. On a busy device Enter comes before
    // the button was drawn again with what has been typed.
    '(keydown.enter)': 'application.tick()',
  },
})
export class TextControlDirective<T extends string | number | null> {
  private readonly element =
    inject<ElementRef<HTMLInputElement | HTMLTextAreaElement>>(ElementRef).nativeElement;

  protected readonly application = inject(ApplicationRef);

  readonly field = input.required<FormControlBase<T>>({ alias: 'slTextControl' });

  constructor() {
    // Written only when it differs: "1." is 1 as well, and must not lose its point while typing.
    afterRenderEffect(() => {
      const value = this.field().value();
      if (this.entered() !== value) this.element.value = String(value ?? '');
      if (this.element instanceof HTMLTextAreaElement) growWithText(this.element);
    });
    this.element.addEventListener('wheel', () => this.keepNumber(), { passive: true });
  }

  /** Scrolling the page over a number that has the focus would change it, unless the field is read-only. */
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
