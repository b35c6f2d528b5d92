import { Component, booleanAttribute, computed, input } from '@angular/core';
import type { ImageInfo } from '#generated/common';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import type { CardView } from '../card-view.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlBannerHeadlineComponent } from './sl-banner-headline-component.ts';
import { SlCardGradientComponent } from '../parts/sl-card-gradient-component.ts';

const DEFAULT_RATIO = 16 / 9;
/** Taller pictures are cropped, so that a card never fills several screens. */
const TALLEST_RATIO = 4 / 5;

/**
 * The picture of a card with its headline and gradient. The height is reserved before the picture
 * loads.
 */
@Component({
  selector: 'sl-card-banner',
  imports: [SlBannerHeadlineComponent, SlCardGradientComponent, SlImageComponent],
  template: `
    <sl-image [srcs]="urls()" />
    @if (content().gradientOverlap) {
      <sl-card-gradient class="banner-back-gradient" [content]="content()" [factor]="0.85" />
      <sl-card-gradient [content]="content()" />
    }
    @if (content().banner?.headlineOptions; as options) {
      <sl-banner-headline [headline]="content().title ?? ''" [headlineOptions]="options" />
    }
    @if (furtherPictures() > 0) {
      <span class="banner-count">{{ messages.MORE_PICTURES(furtherPictures()) }}</span>
    }
    <ng-content />
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      border-radius: var(--sl-radius-large);
      overflow: hidden;
      isolation: isolate;
    }
    sl-image {
      position: absolute;
      inset: 0;
    }
    .banner-count {
      position: absolute;
      inset: auto 0.75rem 0.75rem auto;
      padding: 0.25rem 0.625rem;
      border-radius: 1rem;
      background: rgb(0 0 0 / 70%);
      color: white;
      font: var(--sl-type-label-sm);
    }
  `,
  host: { '[style.aspect-ratio]': 'ratio()' },
})
export class SlCardBannerComponent {
  readonly image = input.required<ImageInfo>();
  readonly content = input.required<CardView>();
  /** The names of the sizes in order of preference. "raw" is the last resort. */
  readonly imageSizes = input<readonly string[]>(['cardbanner', 'banner']);

  /** Shows a tall picture completely. */
  readonly uncropped = input(false, { transform: booleanAttribute });

  protected readonly messages = ContentCardsMessages;
  protected readonly urls = computed(() => {
    const blurred = getImageUrl(this.image(), 'blurloading1', '');
    return [...new Set([blurred, getImageUrl(this.image(), this.imageSizes())])].filter(Boolean);
  });
  protected readonly ratio = computed(() => {
    const { size } = this.image();
    const sizes = [...this.imageSizes(), 'raw'].map(name => size[name]);
    const known = sizes.find(one => one?.width && one.height);
    return known
      ? Math.max(known.width / known.height, this.uncropped() ? 0 : TALLEST_RATIO)
      : DEFAULT_RATIO;
  });
  protected readonly furtherPictures = computed(() => (this.content().imageCount ?? 0) - 1);
}
