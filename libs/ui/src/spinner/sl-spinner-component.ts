/*
 * Draws a ring from the border of an empty host: one side in the full color, the others pale,
 * turned by an animation that slows down for users who prefer reduced motion. The inputs override
 * the size, thickness and color of the styles through host bindings.
 */
import { Component, input } from '@angular/core';

const SpinnerMessages = { LABEL: 'Loading' } as const;

/**
 * Shows that something is loading. By default it has the size of `--sl-spinner-size` and the text
 * color.
 */
@Component({
  selector: 'sl-spinner',
  template: '',
  styles: `
    :host {
      --size: var(--sl-spinner-size, 40px);
      --thickness: max(2px, var(--size) / 14);
      display: inline-block;
      flex: none;
      box-sizing: border-box;
      width: var(--size);
      height: var(--size);
      border: var(--thickness) solid color-mix(in srgb, currentColor 22%, transparent);
      border-top-color: currentColor;
      border-radius: 50%;
      animation: turn 0.9s linear infinite;
    }
    @keyframes turn {
      to {
        transform: rotate(1turn);
      }
    }
    @media (prefers-reduced-motion: reduce) {
      :host {
        animation-duration: 2.4s;
      }
    }
  `,
  host: {
    role: 'progressbar',
    '[attr.aria-label]': 'messages.LABEL',
    '[style.--size.px]': 'diameter()',
    '[style.--thickness.px]': 'thickness()',
    '[style.color]': 'color() && `var(--sl-color-${color()})`',
  },
})
export class SlSpinnerComponent {
  /**
   * In pixels. While it is undefined, the binding sets nothing, and `--size` from the styles
   * applies.
   */
  readonly diameter = input<number>();
  /**
   * In pixels. Without it, the ring is a fourteenth of the size but at least 2px thick: 4px for a
   * size of 56px, 2px for one of 20px.
   */
  readonly thickness = input<number>();
  /** The name of a color, such as "primary". */
  readonly color = input<string>();

  protected readonly messages = SpinnerMessages;
}
