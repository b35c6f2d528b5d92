import {
  Component,
  DestroyRef,
  computed,
  inject,
  resource,
  signal,
  viewChild,
} from '@angular/core';
import { ImageCropperComponent } from 'ngx-image-cropper';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlFileInputComponent } from '#ui/file-input/sl-file-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import { createPhotoTransform } from './create-photo-transform.ts';
import type { PhotoChange, PhotoUploaderData } from './inject-photo-uploader.ts';
import { loadPhoto } from './load-photo.ts';
import { UploaderMessages } from './uploader-messages.ts';

/**
 * Lets the user choose, crop and turn a person's ID photo, and stores it. Open it with
 * `injectPhotoUploader`.
 */
@Component({
  selector: 'sl-student-id-uploader-dialog',
  imports: [
    ImageCropperComponent,
    SlBtnComponent,
    SlFileInputComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './student-id-uploader-dialog-component.html',
  styles: `
    image-cropper {
      max-height: 55dvh;
    }
    .tools {
      display: flex;
      justify-content: center;
      gap: 0.625rem;
      margin-top: 1rem;
    }
    p {
      margin-top: 1rem;
      color: var(--sl-text-muted);
      text-align: center;
    }
  `,
})
export class StudentIdUploaderDialogComponent {
  private readonly data = inject<PhotoUploaderData>(MODAL_OVERLAY_DATA);
  private readonly images = inject(StudentIdImageService);
  private readonly root = inject(RootService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly cropper = viewChild(ImageCropperComponent);
  private readonly fileInput = viewChild(SlFileInputComponent);
  protected readonly calls = injectCallRunner();
  protected readonly overlay = inject<ModalOverlayRef<PhotoChange>>(ModalOverlayRef);
  protected readonly messages = UploaderMessages;

  protected readonly files = signal<readonly File[]>([]);
  protected readonly existingImageUrl = signal(this.data.currentImage);
  protected readonly edits = createPhotoTransform();
  protected readonly isCropperReady = signal(false);
  protected readonly hasImage = computed(() => !!this.existingImageUrl() || !!this.files().length);
  /**
   * Whether saving without an image removes the current photo. It stays if a picture could not be
   * opened.
   */
  protected readonly isRemoved = signal(false);
  protected readonly canRemove = computed(
    () => this.hasImage() || (!!this.data.currentImage && !this.isRemoved()),
  );
  protected readonly photo = resource({
    params: () => this.existingImageUrl() || this.files()[0],
    loader: ({ params }) => loadPhoto(params),
  });

  /**
   * The stored file gets its extension from the source, so the cropped photo keeps the source's
   * format.
   */
  private readonly sourceName = computed(() => {
    const name = this.files()[0]?.name ?? this.existingImageUrl().replace(/\?.*/, '');
    return /\.(jpe?g|png)$/i.test(name) ? name : 'photo.jpg';
  });
  protected readonly format = computed(() => (/png$/i.test(this.sourceName()) ? 'png' : 'jpeg'));

  /** Saving before the new photo is here would remove the current one. */
  protected readonly canSave = computed(() =>
    this.hasImage() ? this.isCropperReady() : !this.fileInput()?.waitsForCamera(),
  );

  private refusal?: SystemAlertSnackbarRef;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.refusal?.dismiss());
  }

  protected chooseFile(files: readonly File[]): void {
    this.refusal?.dismiss();
    this.files.set(files);
  }

  protected resetImage(): void {
    this.files.set([]);
    this.existingImageUrl.set('');
    this.edits.reset();
    this.isCropperReady.set(false);
    this.isRemoved.set(true);
  }

  protected refuseImage(): void {
    this.resetImage();
    this.isRemoved.set(false);
    this.refusal = this.snackBar.error(UploaderMessages.UNREADABLE);
  }

  protected async onSubmit(): Promise<void> {
    if (!this.hasImage()) {
      const result = this.isRemoved() ? ({ deleteImage: true } as const) : undefined;
      this.overlay.close(ModalOverlayActionType.CLOSE, result);
      return;
    }
    await this.calls.run(() => this.root.addLoadingPromise(this.upload()), {
      failed: UploaderMessages.SUBMIT_ERROR,
      retry: false,
    });
  }

  private async upload(): Promise<void> {
    // Cropped when saving instead of after every movement, so it always matches the screen.
    const cropped = this.cropper()?.crop('base64')?.base64 ?? '';
    const { name } = await this.images.uploadBase64(
      cropped,
      this.sourceName(),
      this.data.personHash,
    );
    const previewUrl = await this.images.getFilePathToStudentIdImage(name);
    this.overlay.close(ModalOverlayActionType.CLOSE, { fileName: name, previewUrl });
  }
}
