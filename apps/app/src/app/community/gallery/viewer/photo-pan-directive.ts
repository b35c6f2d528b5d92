import { DestroyRef, Directive, ElementRef, inject, input, output } from '@angular/core';

/** The distance in pixels after which a movement drags the photo. */
const THRESHOLD = 8;
/** How much the photo follows the finger if there is no further photo in that direction. */
const RESISTANCE = 0.12;
/** In pixels per millisecond. */
const MAX_VELOCITY = 3;
/** How far a fast movement continues, in window widths for each unit of velocity. */
const CARRY = 0.1;

interface Drag {
  readonly pointerId: number;
  readonly x: number;
  readonly time: number;
  position: number;
  isMoving: boolean;
}

/** Makes the element draggable sideways, and emits the direction in which it was released. */
@Directive({ selector: '[slPhotoPan]' })
export class PhotoPanDirective {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly hasPrevious = input.required<boolean>();
  readonly hasNext = input.required<boolean>();
  readonly panned = output<1 | -1>();

  private drag: Drag | undefined;
  private frame = 0;

  constructor() {
    // Added as plain listeners, because Angular's would trigger change detection with every
    // movement.
    this.element.addEventListener('pointerdown', event => this.start(event));
    this.element.addEventListener('pointermove', event => this.move(event));
    this.element.addEventListener('pointerup', event => this.end(event));
    this.element.addEventListener('pointercancel', () => this.release());
    inject(DestroyRef).onDestroy(() => cancelAnimationFrame(this.frame));
  }

  private start({ pointerId, clientX: x, button, timeStamp: time }: PointerEvent): void {
    // A second finger zooms the photo.
    const isFree = !this.drag && button === 0;
    this.release();
    if (isFree) this.drag = { pointerId, x, time, position: 0, isMoving: false };
  }

  private move({ pointerId, clientX }: PointerEvent): void {
    const { drag } = this;
    if (drag?.pointerId !== pointerId) return;
    const delta = clientX - drag.x;
    if (!drag.isMoving && Math.abs(delta) < THRESHOLD) return;
    if (!drag.isMoving) this.element.setPointerCapture(pointerId);
    drag.isMoving = true;
    const isFree = delta > 0 ? this.hasPrevious() : this.hasNext();
    drag.position = delta * (isFree ? 1 : RESISTANCE);
    this.frame ||= requestAnimationFrame(() => {
      this.frame = 0;
      if (!this.drag) return;
      this.element.style.transition = 'none';
      this.element.style.transform = `translateX(${drag.position}px)`;
    });
  }

  private end({ clientX, timeStamp }: PointerEvent): void {
    const { drag } = this;
    this.release();
    if (!drag?.isMoving) return;
    const velocity = (clientX - drag.x) / Math.max(1, timeStamp - drag.time);
    const carried = Math.max(-MAX_VELOCITY, Math.min(velocity, MAX_VELOCITY)) * CARRY;
    const share = drag.position / this.element.clientWidth + carried;
    if (share > 0.5 && this.hasPrevious()) this.panned.emit(-1);
    if (share < -0.5 && this.hasNext()) this.panned.emit(1);
  }

  private release(): void {
    this.drag = undefined;
    this.element.style.transition = '';
    this.element.style.transform = '';
  }
}
