import { inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';

export interface PhotoUploaderData {
  readonly personHash: string;
  /** The URL of the current photo, or empty. */
  readonly currentImage: string;
}

/**
 * The result of the uploader. The file is already stored, and the caller has to put it on the
 * person's ID.
 */
export type PhotoChange =
  { readonly fileName: string; readonly previewUrl: string } | { readonly deleteImage: true };

/**
 * Returns a function that lets the user replace or remove an ID photo. It resolves to undefined on
 * "Cancel".
 */
export function injectPhotoUploader() {
  const images = inject(StudentIdImageService);
  const overlays = inject(ModalOverlayService);

  return async (personHash: string, fileName: string): Promise<PhotoChange | undefined> => {
    const [{ StudentIdUploaderDialogComponent }, currentImage] = await Promise.all([
      import('./student-id-uploader-dialog-component.ts'),
      fileName && images.getFilePathToStudentIdImage(fileName).catch(() => ''),
    ]);
    const data: PhotoUploaderData = { personHash, currentImage };
    const { afterClosed } = overlays.open<PhotoChange>(StudentIdUploaderDialogComponent, { data });
    return (await firstValueFrom(afterClosed, { defaultValue: undefined }))?.data;
  };
}
