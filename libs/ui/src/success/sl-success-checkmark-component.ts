/*
 * Draws a circle and a tick as strokes in the color of the host. The `animate` class lets the
 * strokes grow, the tick after a delay; without the class, the finished mark is there at once.
 */
import { Component, booleanAttribute, input } from '@angular/core';

/** An animated tick that confirms a success. */
@Component({
  selector: 'sl-success-checkmark, sl-success-checkmark2',
  template: `
    <svg viewBox="0 0 52 52" aria-hidden="true">
      <circle cx="26" cy="26" r="24" pathLength="1" />
      <path d="M15 27l8 8 15-17" pathLength="1" />
    </svg>
  `,
  styles: `
    :host {
      display: inline-block;
      width: 6rem;
      color: var(--sl-success);
    }
    svg {
      display: block;
      fill: none;
      stroke: currentColor;
      stroke-width: 3.5;
      stroke-linecap: round;
      stroke-linejoin: round;
    }
    :host(.animate) :is(circle, path) {
      stroke-dasharray: 1;
      animation: draw var(--sl-time-tabs) var(--sl-ease) backwards;
    }
    :host(.animate) path {
      animation-delay: var(--sl-time-sheet);
    }
    @keyframes draw {
      from {
        stroke-dashoffset: 1;
      }
    }
  `,
  host: { '[class.animate]': 'animate()' },
})
export class SlSuccessCheckmarkComponent {
  /**
   * Each shape has a `pathLength` of 1, so a dash offset going from 1 to 0 draws it completely,
   * whatever its real length. `backwards` keeps the tick hidden during its delay.
   */
  readonly animate = input(true, { transform: booleanAttribute });
}
