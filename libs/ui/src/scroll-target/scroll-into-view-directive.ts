import { Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';
import { MediaService } from '../media/media-service.ts';

/**
 * Scrolls its element into view when the input becomes true, and no further: what stands beside it
 * must stay in view, too.
 */
@Directive({
  selector: '[slScrollIntoView]',
  // The head of a table covers what is at the top, and on phones the main actions what is below.
  host: { '[style.scroll-margin-block]': 'isMobileView() ? "5rem" : "5rem 1rem"' },
})
export class ScrollIntoViewDirective {
  readonly slScrollIntoView = input.required<boolean>();
  protected readonly isMobileView = inject(MediaService).isMobileView;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      if (this.slScrollIntoView()) element.scrollIntoView({ block: 'nearest' });
    });
  }
}
