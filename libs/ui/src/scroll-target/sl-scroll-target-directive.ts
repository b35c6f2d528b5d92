/*
 * Registers its element as a scroll target for as long as the input is on.
 */
import { Directive, ElementRef, booleanAttribute, effect, inject, input } from '@angular/core';
import { ScrollTargetService } from './scroll-target-service.ts';

/** Marks the element that scrolls the lists inside it. */
@Directive({
  selector: '[slScrollTarget]',
  host: { '[class.sl-scroll-target]': 'enabled()' },
})
export class SlScrollTargetDirective {
  readonly enabled = input(false, { alias: 'slScrollTarget', transform: booleanAttribute });

  constructor() {
    const service = inject(ScrollTargetService);
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(onCleanup => {
      // The cleanup runs before the effect runs again and when the directive is destroyed, so no
      // removed element stays registered.
      if (!this.enabled()) return;
      service.pushScrollTarget(element);
      onCleanup(() => service.pullScrollTarget(element));
    });
  }
}
