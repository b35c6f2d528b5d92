/*
 * Shows a thumbnail until the user starts the video, then a player, and a failure notice if
 * playback breaks. Starting only changes the playback stage; that renders the video element, and
 * the effect in the constructor then connects it to the source, directly or through hls.js. Errors
 * from either way end in the failed stage, which removes the element and thereby cleans up the
 * stream. A retry goes through play() again and gets a fresh element.
 */
import {
  Component,
  type ElementRef,
  computed,
  effect,
  input,
  linkedSignal,
  viewChild,
} from '@angular/core';
import type HlsPlayer from 'hls.js';
import type { ImageInfo } from '#generated/common';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import {
  type VideoData,
  VideoThumbnailComponent,
  isProcessing,
} from './video-thumbnail-component.ts';

/**
 * The extension must be followed by a query, a fragment or the end: "talk.mp4?t=5" matches,
 * "talk.mp4x" doesn't.
 */
const VIDEO_FILE = /\.(mp4|m4v|mov|webm|ogv|m3u8)(\?|#|$)/i;
const PLAYLIST = /\.m3u8(\?|#|$)/i;

type Playback =
  { readonly stage: 'idle' | 'playing' } | { readonly stage: 'failed'; readonly error: unknown };

/** Plays an uploaded video or a video file. A video on a video site opens in a new tab. */
@Component({
  selector: 'sl-video-player',
  imports: [SlFailureComponent, VideoThumbnailComponent],
  template: `
    @let now = playback();
    @if (now.stage === 'playing') {
      <video #element controls autoplay playsinline (error)="fail(element.error)"></video>
    } @else if (now.stage === 'failed') {
      <sl-failure manual [error]="now.error" [failed]="messages.VIDEO_FAILED" (retry)="play()" />
    } @else {
      <sl-video-thumbnail [video]="video()" [thumbnail]="thumbnail()" />
      @if (source()) {
        <button type="button" [attr.aria-label]="messages.PLAY_VIDEO" (click)="play()"></button>
      } @else if (pageUrl(); as url) {
        <a
          target="_blank"
          rel="noopener noreferrer"
          [href]="url"
          [attr.aria-label]="messages.WATCH_VIDEO"
        ></a>
      }
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    video {
      display: block;
      width: 100%;
      aspect-ratio: 16 / 9;
      border-radius: var(--sl-radius-large);
      background: black;
    }
    a,
    button {
      position: absolute;
      inset: 0;
      border-radius: var(--sl-radius-large);
    }
  `,
})
export class SlVideoPlayerComponent {
  readonly video = input.required<VideoData>();
  readonly thumbnail = input<ImageInfo>();

  private readonly element = viewChild<ElementRef<HTMLVideoElement>>('element');
  protected readonly messages = ContentCardsMessages;
  protected readonly source = computed(() => {
    const { cloudflareVideoUrl, videoUrl } = this.video();
    if (isProcessing(this.video())) return '';
    return toAssetUrl(cloudflareVideoUrl || (VIDEO_FILE.test(videoUrl) ? videoUrl : ''));
  });
  /**
   * Accepts only http and https addresses, so a link with another scheme is never rendered.
   */
  protected readonly pageUrl = computed(() => /^https?:\/\/.+/i.exec(this.video().videoUrl)?.[0]);
  /**
   * Falls back to idle whenever the source changes, so another video doesn't start by itself or
   * inherit an old error.
   */
  protected readonly playback = linkedSignal({
    source: this.source,
    computation: (): Playback => ({ stage: 'idle' }),
  });

  constructor() {
    // The element exists only in the playing stage, so this runs again each time it appears or
    // goes.
    effect(onCleanup => {
      const [video, source] = [this.element()?.nativeElement, this.source()];
      if (!video) return;
      // Plain files, and playlists in browsers that play them natively, need no library.
      if (!PLAYLIST.test(source) || video.canPlayType('application/vnd.apple.mpegurl')) {
        video.src = source;
        return;
      }
      const stopped = new AbortController();
      onCleanup(() => stopped.abort());
      this.stream(video, source, stopped.signal).catch((error: unknown) => this.fail(error));
    });
  }

  protected play(): void {
    this.playback.set({ stage: 'playing' });
  }

  protected fail(error: unknown): void {
    this.playback.set({ stage: 'failed', error });
  }

  private async stream(video: HTMLVideoElement, source: string, stopped: AbortSignal) {
    // @ts-expect-error -- the light build ships without types, and has the full build's interface
    const { default: Hls } = (await import('hls.js/light')) as { default: typeof HlsPlayer };
    // The video may have gone during the import. The abort event has then already fired, so the
    // listener below would never destroy the player.
    if (stopped.aborted) return;
    // The security policy doesn't allow a worker that is created from a text.
    const hls = new Hls({ enableWorker: false });
    stopped.addEventListener('abort', () => hls.destroy());
    // Errors that aren't fatal leave the playback running.
    hls.on(Hls.Events.ERROR, (_event, { fatal, error }) => {
      if (fatal) this.fail(error);
    });
    hls.loadSource(source);
    hls.attachMedia(video);
  }
}
