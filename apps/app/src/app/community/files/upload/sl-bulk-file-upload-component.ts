/*
 * Displays the files of a `BulkUpload` that the parent owns, and passes removals on to it. The
 * component keeps no copy of the items; it reads them from the upload's signals, so the parent and
 * the list see the same state. Saving happens outside, which is why the parent reports it through
 * `isSaving`.
 */
import { Component, computed, input, output } from '@angular/core';
import { fileExtensionOf } from '#domain/file/file-extension-of.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlFileExtensionBoxComponent } from '#ui/file-extension-box/sl-file-extension-box-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { FileUploadStatus } from '#ui/upload/file-upload-status.ts';
import { SlFileUploadComponent } from '#ui/upload/sl-file-upload-component.ts';
import { FileUploadOverlayMessages } from '../files-messages.ts';
import { type BulkUpload, type UploadItem, isEdited, nameErrorOf } from '../bulk-upload.ts';

/**
 * The picked files. They can be renamed and removed, and then show the progress of their upload.
 */
@Component({
  selector: 'sl-bulk-file-upload',
  imports: [
    FormTextInputComponent,
    SlBtnComponent,
    SlFileExtensionBoxComponent,
    SlFileUploadComponent,
  ],
  templateUrl: './sl-bulk-file-upload-component.html',
  styleUrl: './sl-bulk-file-upload-component.css',
})
export class SlBulkFileUploadComponent {
  readonly upload = input.required<BulkUpload>();
  /** Locks the list while the files are being saved. */
  readonly isSaving = input(false);

  readonly lastRemoved = output();

  protected readonly messages = FileUploadOverlayMessages;
  protected readonly isEdited = isEdited;
  protected readonly nameErrorOf = nameErrorOf;
  /**
   * Covers two phases: the upload itself, known from its status, and the saving afterwards, known
   * only from the input. Either one is enough to lock the list.
   */
  protected readonly isLocked = computed(
    () => this.isSaving() || this.upload().status() === FileUploadStatus.UPLOADING,
  );

  protected extensionOf({ file }: UploadItem): string {
    return fileExtensionOf(file.name);
  }

  protected remove({ id }: UploadItem): void {
    this.upload().remove(id);
    // Has to be checked after the removal. Removing one of two files emits nothing; removing the
    // remaining one emits once.
    if (!this.upload().items().length) this.lastRemoved.emit();
  }
}
