/*
 * Animates from the number on screen to the new `value`, frame by frame, and starts over from the
 * current number if `value` changes midway.
 */
import { DecimalPipe } from '@angular/common';
import { Component, effect, input, signal, untracked } from '@angular/core';

const DURATION = 800;

/** A number that counts up or down to its new value. */
@Component({
  selector: 'sl-odometer',
  imports: [DecimalPipe],
  template: `
    <span aria-hidden="true">{{ shown() | number: '1.0-0' }}</span>
    <span class="visually-hidden">{{ value() | number: '1.0-0' }}</span>
  `,
  styles: `
    :host {
      font-variant-numeric: tabular-nums;
    }
    :host([odometer-percent])::after {
      content: '%';
    }
  `,
})
export class SlOdometerComponent {
  readonly value = input(0);
  protected readonly shown = signal(0);

  constructor() {
    effect(onCleanup => {
      // Untracked, or each frame's `set` would restart the effect.
      const from = untracked(this.shown);
      const way = this.value() - from;
      const start = performance.now();
      const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : DURATION;
      const roll = () => {
        // The share of time left, from 1 down to 0. With a duration of 0, the division gives
        // Infinity or NaN, and both end as 0.
        const rest = Math.max(0, 1 - (performance.now() - start) / duration || 0);
        // Slows down towards the end: from 0 to 100, half the time gives 1 - 0.125, so 88 is
        // shown.
        this.shown.set(Math.round(from + way * (1 - rest ** 3)));
        if (rest) frame = requestAnimationFrame(roll);
      };
      let frame = requestAnimationFrame(roll);
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }
}
