import { Component, booleanAttribute, computed, effect, input } from '@angular/core';
import type { Banner, Banner_HeadlineOptions } from '#generated/banner';
import { getImageUrls } from '../asset/image-url.ts';
import { createHeadlineStyle } from '../headline/create-headline-style.ts';
import { loadFont } from '../headline/load-font.ts';
import { SlImageComponent } from '../image/sl-image-component.ts';

const SAMPLE = 'Aa';

/** A small view of a banner from the library, with a sample of its headline. */
@Component({
  selector: 'sl-banner-preview',
  imports: [SlImageComponent],
  template: `
    <sl-image [srcs]="srcs()" [alt]="name()" />
    @if (headlineStyle(); as style) {
      <span class="sl-banner-headline-preview" aria-hidden="true" [style]="style">{{
        sample
      }}</span>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      width: 128px;
      height: 72px;
      overflow: hidden;
      container-type: inline-size;
    }
    sl-image {
      width: 100%;
      height: 100%;
    }
    .sl-banner-headline-preview {
      position: absolute;
      user-select: none;
    }
  `,
})
export class SlBannerPreviewComponent {
  readonly banner = input<Banner>();
  readonly disableBannerHeadlines = input(false, { transform: booleanAttribute });

  protected readonly sample = SAMPLE;
  protected readonly srcs = computed(() =>
    getImageUrls(this.banner()?.image, ['blurloading1', 'bannerlibpreview']),
  );
  protected readonly name = computed(() => this.banner()?.keyword.join(', ') ?? '');
  private readonly headline = computed(() =>
    this.disableBannerHeadlines() ? undefined : this.banner()?.headlineOptions,
  );
  protected readonly headlineStyle = computed(() => {
    const options = this.headline();
    const sized = options && { ...options, minFontSize: 18, maxFontSize: 18 };
    return sized && createHeadlineStyle(SAMPLE, sized, SAMPLE.length);
  });

  constructor() {
    effect(() => {
      const options = this.headline();
      // The sample uses another font until this one has loaded.
      if (options) loadHeadlineFont(options).catch(() => undefined);
    });
  }
}

/** Loads the font of a banner's headline. */
export function loadHeadlineFont({
  fontFamily,
  fontWeight,
}: Pick<Banner_HeadlineOptions, 'fontFamily' | 'fontWeight'>): Promise<boolean> {
  return loadFont(fontFamily && fontWeight ? `${fontFamily}:${fontWeight}` : fontFamily);
}
