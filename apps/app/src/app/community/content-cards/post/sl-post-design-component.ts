/*
 * Stacks the logo over the designed graphic, whose code is loaded in a separate chunk as soon as
 * the view renders. The host is the positioned parent that the logo needs, and `isolation`
 * confines the logo's `z-index` to it.
 */
import { Component, input } from '@angular/core';
import type { CardView } from '../card-view.ts';
import { SlLogoAnchoredComponent } from '../parts/sl-logo-anchored-component.ts';
import { SlDesignedGraphicComponent } from './sl-designed-graphic-component.ts';

/**
 * The designed graphic of a post, with its logo on top. A square is reserved until it has loaded.
 */
@Component({
  selector: 'sl-post-design',
  imports: [SlDesignedGraphicComponent, SlLogoAnchoredComponent],
  template: `
    @defer (on immediate) {
      <sl-designed-graphic [designedSvg]="content().designedSvg!" />
    }
    <sl-logo-anchored
      [anchor]="content().logoAnchor ?? 0"
      [customLogo]="content().customLogoImage"
    />
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-sunken);
      overflow: hidden;
      isolation: isolate;
    }
    :host(:not(:has(sl-designed-graphic))) {
      aspect-ratio: 1;
    }
  `,
})
export class SlPostDesignComponent {
  /**
   * Must have a `designedSvg`, which the template asserts without a check, so parents test for it
   * first. Without a `logoAnchor`, the logo goes to position 0, the top left.
   */
  readonly content = input.required<CardView>();
}
