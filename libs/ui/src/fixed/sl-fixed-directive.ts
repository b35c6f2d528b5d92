/*
 * Pins the host to one edge and puts an empty spacer after it in the normal flow. An observer
 * writes the host's height into a signal, and an effect copies it to the spacer for the top and
 * bottom edges.
 */
import {
  DestroyRef,
  Directive,
  ElementRef,
  afterNextRender,
  afterRenderEffect,
  inject,
  input,
  signal,
} from '@angular/core';

/**
 * Keeps an element at an edge of the window. The page reserves the room that it covers at the top
 * or bottom.
 */
@Directive({
  selector: '[slFixed]',
  host: {
    class: 'sl-fixed',
    '[style.position]': '"fixed"',
    '[style.z-index]': '"var(--sl-z-fixed)"',
    '[style.inset]': 'insets[slFixed()]',
  },
})
export class SlFixedDirective {
  readonly slFixed = input.required<'top' | 'bottom' | 'left' | 'right'>();

  protected readonly insets = {
    top: '0 0 auto',
    bottom: 'auto 0 0',
    left: '0 auto 0 0',
    right: '0 0 0 auto',
  };

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const spacer = document.createElement('div');
    const height = signal(0);
    const resizes = new ResizeObserver(() => height.set(element.offsetHeight));
    afterNextRender(() => {
      element.after(spacer);
      // Observing also reports the initial size, so the height needs no separate first
      // measurement.
      resizes.observe(element);
    });
    afterRenderEffect(() => {
      const coversText = this.slFixed() === 'top' || this.slFixed() === 'bottom';
      // An element at the left or right reserves no room.
      spacer.style.height = coversText ? `${height()}px` : '0';
    });
    // The spacer isn't part of any template, so Angular wouldn't remove it with the host.
    inject(DestroyRef).onDestroy(() => {
      resizes.disconnect();
      spacer.remove();
    });
  }
}
