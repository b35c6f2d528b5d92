/*
 * Shows a post in the feed by putting its visual part into the slot for the featured image of the
 * common short card. All inputs come from `ShortCardBase` and are passed on unchanged, so the
 * class itself needs no code.
 */
import { Component } from '@angular/core';
import type { ShortCardView } from '#generated/content_view';
import { SlCardBannerComponent } from '../components/sl-card-banner-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';
import {
  ShortCardSlotDirective,
  SlShortCardComponent,
} from '../components/sl-short-card-component.ts';
import { SlPostDesignComponent } from './sl-post-design-component.ts';

/**
 * A designed graphic wins over a featured image if the view has both. With neither, the slot's
 * element stays empty.
 */
@Component({
  selector: 'sl-post-short-card',
  imports: [
    ShortCardSlotDirective,
    SlCardBannerComponent,
    SlPostDesignComponent,
    SlShortCardComponent,
  ],
  template: `
    <sl-short-card
      [content]="content()"
      [context]="context()"
      [pinned]="pinned()"
      [markKeywords]="markKeywords()"
      [commentRoles]="commentRoles()"
    >
      <sl-short-card-featured-image>
        @if (content().designedSvg) {
          <sl-post-design [content]="content()" />
        } @else if (content().featuredImage; as image) {
          <sl-card-banner [image]="image" [content]="content()" />
        }
      </sl-short-card-featured-image>
    </sl-short-card>
  `,
})
export class SlPostShortCardComponent extends ShortCardBase<ShortCardView> {}
