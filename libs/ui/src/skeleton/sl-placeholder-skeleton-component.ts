/*
 * Draws one block without content, whose height, corners and proportions come from the inputs
 * through host bindings. Screen readers skip it, so it announces nothing about the loading by
 * itself.
 */
import { Component, input } from '@angular/core';

export type PlaceholderHeight = '10' | '16' | '20' | '24' | '30' | '40' | '56' | '96' | '208';
export type PlaceholderRadius =
  'none' | 'xsmall' | 'small' | 'medium' | 'large' | 'xlarge' | 'full';

/** A grey shape in the place of content that is loading. */
@Component({
  selector: 'sl-placeholder-skeleton',
  template: '',
  styles: `
    :host {
      display: block;
      background: light-dark(#e6ebf1, #26343f);
    }
    :host(.square) {
      aspect-ratio: 1;
    }
    :host(.video) {
      aspect-ratio: 16 / 9;
    }
  `,
  host: {
    'aria-hidden': 'true',
    '[class]': 'aspectRatio()',
    '[style.height.px]': 'height()',
    '[style.border-radius]': '`var(--sl-radius-${borderRadius()})`',
  },
})
export class SlPlaceholderSkeletonComponent {
  readonly height = input<PlaceholderHeight>('10');
  /**
   * Completes the name of a custom property: 'full' reads `--sl-radius-full`.
   */
  readonly borderRadius = input<PlaceholderRadius>('small');
  /**
   * Becomes a class of the host. No rule in the styles matches 'auto', so the height alone applies
   * then.
   */
  readonly aspectRatio = input<'auto' | 'square' | 'video'>('auto');
}
