import { Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';

/**
 * Shows a default text in an input while it is empty. Focusing the input selects the text, so that
 * typing replaces it.
 */
@Directive({
  selector: 'input[slFocusSelectText]',
  host: { '(focus)': 'select()', '(blur)': 'restore()' },
})
export class SlFocusSelectTextDirective {
  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  /** The default text. An empty one clears the input. */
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
