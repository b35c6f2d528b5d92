import { Directive, ElementRef, inject } from '@angular/core';

/** A hand that trembles still presses what it points at. */
const TOLERANCE = 4;

/** A row that is wider than its place can be pulled along with the mouse; fingers do that anyway. */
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
    // The row takes the click that ends the pull, so that no link does.
    if (this.row.scrollWidth > this.row.clientWidth) this.row.setPointerCapture(pointerId);
    this.row.scrollLeft = target;
  }
}
