/*
 * Draws the still picture of a video in a 16:9 box and decides what lies on top of it. The
 * processing state is derived from the video data alone; it selects the overlay and also sets a
 * class on the host. The same check is exported, so that the player offers no source while the
 * thumbnail shows the notice.
 */
import { Component, computed, input } from '@angular/core';
import type { ImageInfo } from '#generated/common';
import type { LongCardView } from '#generated/content_view';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlVideoPlayerIconComponent } from './sl-video-player-icon-component.ts';

/**
 * Just the fields needed here, so short and long views can both be passed.
 */
export type VideoData = Pick<
  LongCardView,
  'videoUrl' | 'cloudflareUid' | 'cloudflareReady' | 'cloudflareVideoUrl'
>;

/**
 * A video without a cloudflareUid never counts as processing. With the uid "a1" it does until
 * cloudflareReady is true.
 */
export const isProcessing = ({ cloudflareUid, cloudflareReady }: VideoData): boolean =>
  !!cloudflareUid && !cloudflareReady;

/** The picture of a video with a play icon, or with a notice while the video is being processed. */
@Component({
  selector: 'sl-video-thumbnail',
  imports: [SlSpinnerComponent, SlVideoPlayerIconComponent],
  template: `
    @if (url(); as url) {
      <img alt="" [src]="url" />
    }
    @if (processing()) {
      <p>
        <sl-spinner color="white" [diameter]="25" [thickness]="4" />{{ messages.VIDEO_PROCESSING }}
      </p>
    } @else {
      <sl-video-player-icon />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      place-items: center;
      aspect-ratio: 16 / 9;
      border-radius: var(--sl-radius-large);
      background: black;
      overflow: hidden;
    }
    img,
    p {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
    p {
      display: grid;
      place-content: center;
      justify-items: center;
      gap: 0.75rem;
      padding: 1rem;
      background: rgb(0 0 0 / 70%);
      color: white;
      text-align: center;
    }
  `,
  host: { '[class.processing]': 'processing()' },
})
export class VideoThumbnailComponent {
  readonly video = input.required<VideoData>();
  readonly thumbnail = input<ImageInfo>();

  protected readonly messages = ContentCardsMessages;
  /**
   * Without a URL the template leaves out the image and the black background remains.
   */
  protected readonly url = computed(() => getImageUrl(this.thumbnail(), ['cardbanner', 'banner']));
  protected readonly processing = computed(() => isProcessing(this.video()));
}
