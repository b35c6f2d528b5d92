import { DestroyRef, Directive, ElementRef, afterRenderEffect, inject, input } from '@angular/core';
import type { VirtualRows } from './inject-virtual-rows.ts';

/** Marks the element of a virtual row, so that its size can be measured. */
@Directive({ selector: '[slVirtualRow]', host: { '[attr.data-index]': 'index()' } })
export class SlVirtualRowDirective {
  readonly rows = input.required<VirtualRows>({ alias: 'slVirtualRow' });
  readonly index = input.required<number>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    let isMeasured = false;
    afterRenderEffect({
      read: () => {
        this.index();
        this.rows().measure(element);
        if (isMeasured) return;
        isMeasured = true;
        // Not earlier: if the row fails to render, its inputs are never set.
        destroyRef.onDestroy(() => this.rows().forgetRemoved());
      },
    });
  }
}
