import { Component, computed, input } from '@angular/core';
import type { CardView } from '../card-view.ts';

/**
 * Fades the lower part of its positioned parent into the card's color, if the view has that
 * setting.
 */
@Component({
  selector: 'sl-card-gradient',
  template: '',
  styles: `
    :host {
      position: absolute;
      inset: 0;
      mask-image: linear-gradient(transparent, black);
      pointer-events: none;
    }
  `,
  host: {
    '[style.background-color]': 'content().gradientOverlap ? content().backgroundColor : null',
    '[style.top.%]': 'top()',
  },
})
export class SlCardGradientComponent {
  readonly content =
    input.required<Pick<CardView, 'backgroundColor' | 'gradientOverlap' | 'gradientSize'>>();
  /** Scales the gradient's height. */
  readonly factor = input(1);

  protected readonly top = computed(
    () => (1 - (this.content().gradientSize ?? 0) * this.factor()) * 100,
  );
}
