import { Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';

/**
 * Scrolls its element into view when the input becomes true, and no further: what stands beside it
 * must stay in view, too.
 */
@Directive({ selector: '[slScrollIntoView]' })
export class ScrollIntoViewDirective {
  readonly slScrollIntoView = input.required<boolean>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.slScrollIntoView()) element.scrollIntoView({ block: 'nearest' });
    });
  }
}
