import { Component, computed, inject, input } from '@angular/core';
import { AppConfigService } from '#app/core/config/app-config-service.ts';

/** A short film without sound. It shows nothing if the deployment has no films. */
@Component({
  selector: 'sl-ftue-video',
  template: `
    @if (source(); as source) {
      <video
        autoplay
        disablePictureInPicture
        disableRemotePlayback
        playsinline
        preload="auto"
        [muted]="true"
        [poster]="source + '.jpg'"
      >
        <source type="video/webm" [src]="source + '.webm'" />
        <source type="video/mp4" [src]="source + '.mp4'" />
      </video>
    }
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0;
    }
    video {
      width: 100%;
      height: 100%;
      object-fit: cover;
    }
  `,
})
export class FtueVideoComponent {
  private readonly folder = inject(AppConfigService).getValue('ftueVideoFolder');

  readonly videoName = input.required<string>();

  protected readonly source = computed(() => this.folder && this.folder + this.videoName());
}
