/*
 * Shows a video content as the shared short card, with a video thumbnail in the slot for the
 * featured image. The content itself serves as the video data, so the thumbnail can tell whether
 * the video is still being processed. Marking of links is switched off.
 */
import { Component } from '@angular/core';
import type { ShortCardView } from '#generated/content_view';
import { ShortCardBase } from '../components/short-card-base.ts';
import {
  ShortCardSlotDirective,
  SlShortCardComponent,
} from '../components/sl-short-card-component.ts';
import { VideoThumbnailComponent } from './video-thumbnail-component.ts';

@Component({
  selector: 'sl-video-short-card',
  imports: [ShortCardSlotDirective, SlShortCardComponent, VideoThumbnailComponent],
  template: `
    <sl-short-card
      [content]="content()"
      [context]="context()"
      [pinned]="pinned()"
      [markKeywords]="markKeywords()"
      [commentRoles]="commentRoles()"
      [markLinks]="false"
    >
      <sl-short-card-featured-image>
        <sl-video-thumbnail [video]="content()" [thumbnail]="content().featuredImage" />
      </sl-short-card-featured-image>
    </sl-short-card>
  `,
})
export class SlVideoShortCardComponent extends ShortCardBase<ShortCardView> {}
