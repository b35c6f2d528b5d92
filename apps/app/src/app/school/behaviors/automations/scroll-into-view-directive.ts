import { Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';

/** Scrolls its element to the top of the view when the input becomes true. */
@Directive({ selector: '[slScrollIntoView]' })
export class ScrollIntoViewDirective {
  readonly slScrollIntoView = input.required<boolean>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.slScrollIntoView()) element.scrollIntoView({ block: 'start' });
    });
  }
}
