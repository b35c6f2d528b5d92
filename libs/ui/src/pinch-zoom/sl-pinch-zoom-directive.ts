import { Directive, ElementRef, inject } from '@angular/core';

interface Pinch {
  readonly distance: number;
  readonly x: number;
  readonly y: number;
}

/**
 * Two fingers enlarge the element up to four times and move it. It returns to its size when they
 * are lifted.
 */
@Directive({
  selector: '[slPinchZoom]',
  host: {
    '(touchstart)': 'start($event)',
    '(touchend)': 'reset()',
    '(touchcancel)': 'reset()',
  },
})
export class SlPinchZoomDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private pinch: Pinch | undefined;

  constructor() {
    // The listener isn't passive, so that it can keep the browser from zooming the page.
    this.element.addEventListener('touchmove', event => this.zoom(event), { passive: false });
  }

  protected start({ touches }: TouchEvent): void {
    this.pinch = toPinch(touches);
  }

  protected reset(): void {
    this.pinch = undefined;
    this.element.style.transform = '';
  }

  private zoom(event: TouchEvent): void {
    const pinch = toPinch(event.touches);
    if (!this.pinch || !pinch) return;
    event.preventDefault();
    const scale = Math.min(Math.max(1, pinch.distance / this.pinch.distance), 4);
    const { x, y } = this.pinch;
    this.element.style.transform = `translate(${pinch.x - x}px, ${pinch.y - y}px) scale(${scale})`;
  }
}

function toPinch(touches: TouchList): Pinch | undefined {
  const [a, b] = touches;
  if (!a || !b) return undefined;
  return {
    distance: Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY),
    x: (a.clientX + b.clientX) / 2,
    y: (a.clientY + b.clientY) / 2,
  };
}
