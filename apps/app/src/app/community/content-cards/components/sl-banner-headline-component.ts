import { Component, computed, effect, input } from '@angular/core';
import type { Banner_HeadlineOptions } from '#generated/banner';
import { loadHeadlineFont } from '#ui/banner/sl-banner-preview-component.ts';
import { createHeadlineStyle } from '#ui/headline/create-headline-style.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';

/** A headline over a banner. It covers its positioned parent, and its size follows that width. */
@Component({
  selector: 'sl-banner-headline',
  template: `<span class="banner-headline" [style]="style()">{{ text() }}</span>`,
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
  // The card repeats the title as text.
  host: { 'aria-hidden': 'true' },
})
export class SlBannerHeadlineComponent {
  /** May hold markup, which is dropped. */
  readonly headline = input.required<string>();
  readonly headlineOptions = input.required<Banner_HeadlineOptions>();
  /** The text length at which the font reaches its smallest size. */
  readonly headlineMaxLength = input(46);

  protected readonly text = computed(() => stripHtml(this.headline()));
  protected readonly style = computed(() =>
    createHeadlineStyle(this.headline(), this.headlineOptions(), this.headlineMaxLength()),
  );

  constructor() {
    // The headline shows in a fallback font until this one arrives, or if it never does.
    effect(() => void loadHeadlineFont(this.headlineOptions()).catch(() => undefined));
  }
}
