import { Component, computed, effect, input } from '@angular/core';
import type { Banner_HeadlineOptions } from '#generated/banner';
import { loadHeadlineFont } from '#ui/banner/sl-banner-preview-component.ts';
import { createHeadlineStyle } from '#ui/headline/create-headline-style.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';

/**
 * A headline on a banner. It covers its positioned parent, whose width determines the font size.
 */
@Component({
  selector: 'sl-banner-headline',
  template: `<span class="banner-headline user-text" [style]="style()">{{ text() }}</span>`,
  styles: `
    :host {
      position: absolute;
      inset: 0;
      z-index: 1;
      container-type: inline-size;
      pointer-events: none;
    }
    .banner-headline {
      position: absolute;
      overflow-wrap: anywhere;
    }
  `,
  // Hidden from screen readers, because the card contains the title as text.
  host: { 'aria-hidden': 'true' },
})
export class SlBannerHeadlineComponent {
  /** May contain markup, which is removed. */
  readonly headline = input.required<string>();
  readonly headlineOptions = input.required<Banner_HeadlineOptions>();
  /** The text length at which the font reaches its smallest size. */
  readonly headlineMaxLength = input(46);

  protected readonly text = computed(() => stripHtml(this.headline()));
  protected readonly style = computed(() =>
    createHeadlineStyle(this.headline(), this.headlineOptions(), this.headlineMaxLength()),
  );

  constructor() {
    // The headline is shown in another font until this one has loaded, or if that fails.
    effect(() => void loadHeadlineFont(this.headlineOptions()).catch(() => undefined));
  }
}
