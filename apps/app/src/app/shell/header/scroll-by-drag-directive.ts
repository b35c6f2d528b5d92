import { Directive, ElementRef, inject } from '@angular/core';

/** Movements up to this many pixels still count as a press. */
const TOLERANCE = 4;

/**
 * Lets the mouse drag a row that is wider than its container. Touch screens support that by
 * themselves.
 */
@Directive({
  selector: '[slScrollByDrag]',
  host: {
    '(pointerdown)': 'origin = $event.clientX + row.scrollLeft',
    '(pointermove)': 'pull($event)',
    '(dragstart)': '$event.preventDefault()',
  },
})
export class ScrollByDragDirective {
  protected readonly row = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected origin = 0;

  protected pull({ buttons, clientX, pointerId, pointerType }: PointerEvent): void {
    if (pointerType !== 'mouse' || buttons !== 1) return;
    const target = this.origin - clientX;
    const isPulled = this.row.hasPointerCapture(pointerId);
    if (!isPulled && Math.abs(target - this.row.scrollLeft) < TOLERANCE) return;
    // With the capture, the click at the end of dragging goes to the row instead of a link.
    if (this.row.scrollWidth > this.row.clientWidth) this.row.setPointerCapture(pointerId);
    this.row.scrollLeft = target;
  }
}
