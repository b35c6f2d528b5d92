/*
 * Lets the user choose one picture and returns it to the opener when they save. `selected` holds
 * the choice, and the upload and the preset tiles each replace it as a whole, so the latest choice
 * wins. The upload also reports its progress to `status`, which decides whether saving is
 * possible. The presets load in the background when the dialog opens, and cancelling dismisses it
 * without a picture.
 */
import { Component, computed, inject, resource, signal } from '@angular/core';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import type { Banner } from '#generated/banner';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { MembershipListImageEditMessages } from '../membership-list-messages.ts';
import { imageOf } from '../membership-list-row.ts';
import { StickerImagesService } from '../edit/sticker-images-service.ts';

/** Either an uploaded picture or a preset. */
export type MembershipListImage = Pick<
  MembershipListRecord,
  'assetPath' | 'bannerHash' | 'bannerImage'
>;

/**
 * Spread first into each new choice, so that the fields of the other kind are cleared: selecting a
 * preset empties an earlier `assetPath`. Submitted as it is, it means that the list has no
 * picture.
 */
const NO_IMAGE: MembershipListImage = { assetPath: '', bannerHash: '', bannerImage: undefined };

/**
 * Selects the picture of a list, starting with `image`. If `imagePreset` is "sticker", the
 * library's pictures are offered too.
 */
@Component({
  selector: 'sl-mlt-image-edit',
  imports: [SlBtnComponent, SlFileInputUploadComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary size="small" [overlayTitle]="messages.TITLE">
      <div class="tiles">
        <sl-file-input-upload
          #upload
          icon="camera"
          previewAspectRatio="2:1"
          [class.selected]="selected().assetPath"
          [customTitleText]="messages.UPLOAD"
          [value]="selected().assetPath"
          (valueChange)="saveUploadedAsset($event)"
          (onStatusChange)="status.set($event)"
        />
        @for (banner of presets.value(); track banner.bannerHash) {
          @let isSelected = banner.bannerHash === selected().bannerHash;
          <button
            type="button"
            [class.selected]="isSelected"
            [attr.aria-pressed]="isSelected"
            (click)="upload.reset(); updateSelectedBanner(banner)"
          >
            <img
              [alt]="messages.PRESET($index + 1)"
              [src]="imageOf({ bannerImage: banner.image })"
            />
          </button>
        }
      </div>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.dismiss()">{{
          messages.BUTTON_LABEL_CANCEL
        }}</sl-btn>
        <sl-btn [disabled]="!canSubmit()" (pressed)="submit()">
          {{ messages.BUTTON_LABEL_SAVE }}
        </sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    .tiles {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 0.75rem;
    }
    .tiles > * {
      --sl-preview-fit: contain;
      border-radius: var(--sl-radius-medium);
    }
    button {
      position: relative;
      aspect-ratio: 2;
      background: var(--sl-bg-sunken);
    }
    img {
      position: absolute;
      inset: 10%;
      width: 80%;
      height: 80%;
      object-fit: contain;
    }
    .selected {
      box-shadow: 0 0 0 2px var(--sl-primary);
    }
  `,
})
export class MembershipListImageEditDialogComponent {
  /**
   * Both fields are optional. Without `image` the dialog starts with nothing selected.
   */
  private readonly data = inject<{
    readonly imagePreset?: string;
    readonly image?: MembershipListImage;
  }>(MODAL_OVERLAY_DATA);
  protected readonly overlay = inject<ModalOverlayRef<MembershipListImage>>(ModalOverlayRef);
  private readonly stickerImages = inject(StickerImagesService);
  private readonly failures = inject(FailureService);

  protected readonly messages = MembershipListImageEditMessages;
  protected readonly imageOf = imageOf;
  /**
   * An uploaded picture takes precedence if the record has both kinds: { assetPath: 'a.png',
   * bannerHash: 'b' } starts as the upload alone, and preset 'b' isn't marked.
   */
  protected readonly selected = signal(
    this.data.image?.assetPath
      ? { ...NO_IMAGE, assetPath: this.data.image.assetPath }
      : (this.data.image ?? NO_IMAGE),
  );
  /**
   * Starts as valid, so the initial picture can be saved without touching the upload.
   */
  protected readonly status = signal('VALID');
  /**
   * Any status other than PENDING lets the current selection through.
   */
  protected readonly canSubmit = computed(() => this.status() !== 'PENDING');
  protected readonly presets = resource({ loader: () => this.fetchPresets() });

  /**
   * The template resets the upload before it calls this. In the other order, an empty value
   * reported by the reset would go through `saveUploadedAsset` and erase the preset.
   */
  protected updateSelectedBanner({ bannerHash, image }: Banner): void {
    this.selected.set({ ...NO_IMAGE, bannerHash, bannerImage: image });
  }

  protected saveUploadedAsset(assetPath: string): void {
    this.selected.set({ ...NO_IMAGE, assetPath });
  }

  protected submit(): void {
    this.overlay.close(ModalOverlayActionType.SUBMIT, this.selected());
  }

  private async fetchPresets(): Promise<Banner[]> {
    try {
      // The `await` is needed for the `catch` below to see a failed request. Without "sticker" no
      // request is made, and only the upload is offered.
      return this.data.imagePreset === 'sticker' ? await this.stickerImages.fetchAll() : [];
    } catch (error) {
      this.failures.show(MembershipListImageEditMessages.PRESETS_ERROR, error);
      // Resolves to an empty list after a failure, because the template reads `presets.value()`,
      // which throws if the resource is in an error state. The upload stays usable.
      return [];
    }
  }
}
