import { Component, computed, input, linkedSignal, model, signal } from '@angular/core';
import type { Banner } from '#generated/banner';
import type { ImageInfo } from '#generated/common';
import { ImageUrlsPipe } from '#ui/asset/image-urls-pipe.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { SlBannerHeadlineComponent } from '#app/community/content-cards/components/sl-banner-headline-component.ts';
import { GROUP_BANNERS } from '#app/shared/banner-library/banner-category-stats-service.ts';
import { SlBannerSelect2Component } from '#app/shared/banner-library/sl-banner-select2-component.ts';
import { GroupFormMessages } from '../groups-messages.ts';

/** Selects a group's banner from the library, or uploads a picture. The latest choice counts. */
@Component({
  selector: 'sl-group-banner-field',
  imports: [
    ImageUrlsPipe,
    SlBannerHeadlineComponent,
    SlBannerSelect2Component,
    SlBtnComponent,
    SlFileInputUploadComponent,
    SlImageComponent,
  ],
  template: `
    @if (image(); as picture) {
      <div class="preview">
        <sl-image [srcs]="picture | slImageUrls: ['banner', 'cardbanner']" />
        @if (banner()?.headlineOptions; as options) {
          <sl-banner-headline [headline]="groupName()" [headlineOptions]="options" />
        }
      </div>
    }
    <sl-btn
      variant="outlined"
      icon="camera-o"
      [active]="bannerSelectionActive()"
      (pressed)="bannerSelectionActive.set(!bannerSelectionActive())"
    >
      {{ image() ? messages.CHANGE_BANNER : messages.BANNER }}
    </sl-btn>
    <!-- The upload goes on while the picker is closed, and a failed one can be tried again. -->
    @if (bannerSelectionActive() || uploadStatus() !== 'VALID') {
      <div class="picker">
        @if (bannerSelectionActive()) {
          <sl-banner-select2
            [categories]="categories"
            [query]="groupName()"
            [value]="bannerHash()"
            (valueChange)="pickFromLibrary($event)"
            (pressed)="upload.reset()"
            (selectedBannerChange)="picked.set($event)"
          />
        }
        <sl-file-input-upload
          #upload
          previewAspectRatio="12:5"
          [customTitleText]="messages.CUSTOM_IMAGE"
          [previewSize]="240"
          [value]="bannerAsset()"
          [fallback]="bannerAsset() || undefined"
          (valueChange)="useUpload($event)"
          (onStatusChange)="uploadStatus.set($event)"
        />
        @if (bannerSelectionActive()) {
          <sl-btn variant="text" (pressed)="bannerSelectionActive.set(false)">{{
            messages.CANCEL
          }}</sl-btn>
        }
      </div>
    }
  `,
  styles: `
    :host,
    .picker {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      justify-items: start;
      gap: 0.75rem;
    }
    .preview {
      position: relative;
      width: 100%;
      aspect-ratio: 12 / 5;
      overflow: hidden;
      border-radius: var(--sl-radius-large);
    }
    sl-image {
      position: absolute;
      inset: 0;
    }
    .picker,
    sl-banner-select2 {
      width: 100%;
    }
    sl-file-input-upload {
      width: min(100%, 16rem);
    }
  `,
})
export class GroupBannerFieldComponent {
  readonly groupName = input('');
  /** The group's current picture and library banner. */
  readonly saved = input<{
    readonly banner?: ImageInfo | undefined;
    readonly bannerObject?: Banner | undefined;
  }>();
  readonly bannerHash = model('');
  readonly bannerAsset = model('');
  /** The form can be saved only while this is "VALID". */
  readonly uploadStatus = model('VALID');

  protected readonly messages = GroupFormMessages;
  protected readonly categories = GROUP_BANNERS;
  protected readonly picked = signal<Banner | undefined>(undefined);
  protected readonly bannerSelectionActive = linkedSignal(() => !this.saved());
  protected readonly banner = computed(() =>
    [this.picked(), this.saved()?.bannerObject].find(
      one => this.bannerHash() && one?.bannerHash === this.bannerHash(),
    ),
  );
  protected readonly image = computed(
    () => this.banner()?.image ?? (this.bannerAsset() || undefined),
  );

  protected pickFromLibrary(hash: string): void {
    this.bannerHash.set(hash);
    this.bannerAsset.set('');
  }

  protected useUpload(asset: string): void {
    if (asset === this.bannerAsset()) return;
    this.bannerAsset.set(asset);
    if (asset) this.bannerHash.set('');
  }
}
