import { Component } from '@angular/core';
import type { LongCardView } from '#generated/content_view';
import { SlPictureCarouselComponent } from '#ui/picture-carousel';
import { LongCardBase } from '../long/long-card-base.ts';
import { SlLongCardBaseComponent } from '../long/sl-long-card-base-component.ts';
import { SlLongCardTextComponent } from '../long/sl-long-card-text-component.ts';

/** The long card of a post. */
@Component({
  selector: 'sl-long-card',
  imports: [SlLongCardBaseComponent, SlLongCardTextComponent, SlPictureCarouselComponent],
  template: `
    <sl-long-card-base [component]="this">
      @if (content().image.length) {
        <sl-picture-carousel [pictures]="content().image" />
      }
      <sl-long-card-text
        [content]="content()"
        [body]="content().fullBody"
        [contextHash]="contextHash()"
        [contentHash]="contentHash()"
      />
    </sl-long-card-base>
  `,
})
export class SlLongCardComponent extends LongCardBase<LongCardView> {}
