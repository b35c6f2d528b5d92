import { Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';

/** Keeps a default text in an input while nothing else is entered. Focusing selects it, so that typing replaces it. */
@Directive({
  selector: 'input[slFocusSelectText]',
  host: { '(focus)': 'select()', '(blur)': 'restore()' },
})
export class SlFocusSelectTextDirective {
  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  /** The default text; without one the input is emptied. */
  readonly slFocusSelectText = input.required<string>();

  constructor() {
    afterRenderEffect(() => {
      const text = this.slFocusSelectText();
      if (!text || !this.element.value) this.element.value = text;
    });
  }

  protected select(): void {
    this.element.classList.add('sl-focus-select-dirty');
    this.element.value ||= this.slFocusSelectText();
    requestAnimationFrame(() => this.element.select());
  }

  protected restore(): void {
    const text = this.slFocusSelectText();
    if (this.element.value && this.element.value !== text) return;
    this.element.classList.remove('sl-focus-select-dirty');
    this.element.value = text;
  }
}
