/*
 * Builds the usual loading shapes from a single grey block. Each component maps its size name to a
 * pixel height, or its line count to a number of blocks, and leaves the drawing to
 * `sl-placeholder-skeleton`. They keep no state besides their inputs.
 */
import { Component, computed, input } from '@angular/core';
import { SlPlaceholderSkeletonComponent } from './sl-placeholder-skeleton-component.ts';

@Component({
  selector: 'sl-placeholder-avatar',
  imports: [SlPlaceholderSkeletonComponent],
  template: `
    <sl-placeholder-skeleton
      aspectRatio="square"
      [height]="heights[size()]"
      [borderRadius]="shape() === 'circle' ? 'full' : size()"
    />
  `,
  styles: ':host { display: inline-block; }',
})
export class SlPlaceholderAvatarComponent {
  /**
   * With a square `shape` this is also the name of the radius, so each size must exist in
   * `PlaceholderRadius` too: 'large' gives a block 96px high with the radius 'large'.
   */
  readonly size = input<'xsmall' | 'small' | 'medium' | 'large'>('medium');
  readonly shape = input<'circle' | 'square'>('circle');
  /**
   * Needs an entry for each `size`. `as const` keeps the literal types, because the skeleton's
   * `height` accepts only the members of `PlaceholderHeight`.
   */
  protected readonly heights = { xsmall: '24', small: '30', medium: '56', large: '96' } as const;
}

@Component({
  selector: 'sl-placeholder-button',
  imports: [SlPlaceholderSkeletonComponent],
  template: '<sl-placeholder-skeleton borderRadius="xlarge" [height]="heights[size()]" />',
  styles: ':host { display: block; }',
})
export class SlPlaceholderButtonComponent {
  readonly size = input<'small' | 'medium' | 'large'>('small');
  protected readonly heights = { small: '30', medium: '40', large: '56' } as const;
}

@Component({
  selector: 'sl-placeholder-header',
  imports: [SlPlaceholderSkeletonComponent],
  template: '<sl-placeholder-skeleton borderRadius="xlarge" [height]="heights[size()]" />',
  styles: ':host { display: block; }',
})
export class SlPlaceholderHeaderComponent {
  readonly size = input<'xsmall' | 'small' | 'medium' | 'large'>('small');
  protected readonly heights = { xsmall: '16', small: '20', medium: '40', large: '56' } as const;
}

@Component({
  selector: 'sl-placeholder-text',
  imports: [SlPlaceholderSkeletonComponent],
  template: `
    @for (line of numbers(); track line) {
      <sl-placeholder-skeleton />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    sl-placeholder-skeleton {
      margin-bottom: 8px;
    }
  `,
})
export class SlPlaceholderTextComponent {
  readonly lines = input(1);
  /**
   * With 3 `lines` this is [0, 1, 2], which gives three blocks of the skeleton's default height.
   * With 0 nothing is shown.
   */
  protected readonly numbers = computed(() => Array.from({ length: this.lines() }, (_, i) => i));
}
