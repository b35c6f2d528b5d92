import {
  Component,
  booleanAttribute,
  computed,
  input,
  model,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { outputFromObservable } from '@angular/core/rxjs-interop';
import type { FormValueControl } from '@angular/forms/signals';
import { Subject, debounceTime } from 'rxjs';
import type { Banner } from '#generated/banner';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlTilesCarouselComponent } from '#ui/carousel/sl-tiles-carousel-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';

const FormImageSelectMessages = {
  UPLOAD: 'Upload Photo',
  PICTURE: (position: number) => `Picture ${position}`,
} as const;

/** Either a picture from the library or an uploaded one. */
export interface SelectedImage {
  readonly assetPath: string | null;
  readonly bannerHash: string | null;
}

const SETTLE_TIME = 300;

/** Selects one of the library's pictures in a row, or uploads one. */
@Component({
  selector: 'sl-form-image-select',
  imports: [SlFileInputUploadComponent, SlSpinnerComponent, SlTilesCarouselComponent],
  template: `
    @if (label(); as label) {
      <span class="label">{{ label }}</span>
    }
    @if (imageList()) {
      <sl-tiles-carousel hideDots [id]="id()" [gutter]="8" (nearEnd)="moves.next()">
        @if (allowCustom()) {
          <sl-file-input-upload
            icon="sl-add-photo"
            previewAspectRatio="1:1"
            [class.selected]="value().assetPath"
            [customTitleText]="customUploadLabel()"
            [showFileDetails]="false"
            [disabled]="disabled()"
            [value]="value().assetPath ?? ''"
            (valueChange)="saveUploadedAsset($event)"
            (onStatusChange)="statusChange.emit($event)"
          />
        }
        @for (image of images(); track image.bannerHash) {
          @let isSelected = image.bannerHash === value().bannerHash;
          <button
            type="button"
            [class.selected]="isSelected"
            [attr.aria-pressed]="isSelected"
            [disabled]="disabled()"
            (click)="uploader()?.reset(); selectThumb(image)"
          >
            <img loading="lazy" [alt]="messages.PICTURE($index + 1)" [src]="urlOf(image)" />
          </button>
        }
      </sl-tiles-carousel>
    } @else {
      <sl-spinner />
    }
  `,
  styleUrl: './form-image-select-component.css',
})
export class FormImageSelectComponent implements FormValueControl<SelectedImage> {
  readonly value = model<SelectedImage>({ assetPath: null, bannerHash: null });
  /** Undefined while the library loads. */
  readonly imageList = input<readonly Banner[]>();
  readonly allowCustom = input(true, { transform: booleanAttribute });
  readonly customUploadLabel = input<string>(FormImageSelectMessages.UPLOAD);
  readonly label = input('');
  readonly id = input('');
  readonly disabled = input(false, { transform: booleanAttribute });

  /** "PENDING" while an upload runs. */
  readonly statusChange = output<string>();
  protected readonly moves = new Subject<void>();
  /** Emits when the last pictures are visible, so that the caller can load more. */
  readonly endReached = outputFromObservable(this.moves.pipe(debounceTime(SETTLE_TIME)));

  protected readonly messages = FormImageSelectMessages;
  protected readonly uploader = viewChild(SlFileInputUploadComponent);
  /**
   * The selected picture comes first when the list is set. It doesn't move when another one is
   * selected.
   */
  protected readonly images = computed(() => {
    const images = this.imageList() ?? [];
    const chosen = untracked(this.value).bannerHash;
    return images.toSorted(
      (a, b) => Number(b.bannerHash === chosen) - Number(a.bannerHash === chosen),
    );
  });

  protected urlOf({ image }: Banner): string {
    return getImageUrl(image, ['studio', 'bannerlibpreview']);
  }

  protected selectThumb({ bannerHash }: Banner): void {
    this.value.set({ assetPath: null, bannerHash });
  }

  protected saveUploadedAsset(assetPath: string): void {
    this.value.set({ assetPath: assetPath || null, bannerHash: null });
  }
}
