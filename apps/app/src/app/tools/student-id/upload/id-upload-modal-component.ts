/*
 * Lets the user gather photos, zip files and perhaps a template, then runs the upload behind a
 * progress window. The choices are kept in signals, and upload checks them before send passes them
 * to IdUploadService. send links three parties through two signals and an AbortController: the
 * service reports stored files, the progress window shows them, and a confirmed cancellation there
 * aborts the service. A failed or cancelled upload leaves the form open with its choices, and a
 * successful one closes it and shows a confirmation.
 */
import { DecimalPipe, NgTemplateOutlet } from '@angular/common';
import { Component, DestroyRef, computed, inject, signal } from '@angular/core';
import { eachInSteps } from '#domain/steps/each-in-steps.ts';
import { MAX_BULK_PHOTO_BYTES } from '#domain/student-id/student-id-rights.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { withReason } from '#ui/failure/failure-reason.ts';
import { FileInputAccept } from '#ui/file-input/file-input-options.ts';
import { SlFormFileComponent } from '#ui/file-input/sl-form-file-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { IdUploadMessages as Messages } from './id-upload-messages.ts';
import {
  type IdUploadProgress,
  IdUploadProgressModalComponent,
} from './id-upload-progress-modal-component.ts';
import { IdUploadService } from './id-upload-service.ts';
import { type TemplateRow, validateTemplateFile } from './validate-template-file.ts';

const isZip = ({ name }: File) => /\.zip$/i.test(name);

/** Files with the same name would be stored as one, so a later choice replaces an earlier one. */
const merge = (chosen: readonly File[], added: readonly File[]) => [
  ...new Map([...chosen, ...added].map(file => [file.name, file])).values(),
];

/**
 * Uploads photos of many people. Their file names are ID numbers, or are paired with ID numbers in
 * a template.
 */
@Component({
  selector: 'sl-id-upload-modal',
  imports: [
    DecimalPipe,
    NgTemplateOutlet,
    SlBtnComponent,
    SlFormFileComponent,
    SlIconComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
    ToggleGroupComponent,
  ],
  templateUrl: './id-upload-modal-component.html',
  styleUrl: './id-upload-modal-component.css',
})
export class IdUploadModalComponent {
  private readonly failures = inject(FailureService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly uploads = inject(IdUploadService);
  /**
   * Aborts the latest upload. Undefined until the first one starts.
   */
  private cancelUpload: (() => void) | undefined;

  protected readonly overlay = inject(ModalOverlayRef);
  protected readonly messages = Messages;
  protected readonly ACCEPTED_FILE_TYPES =
    'image/jpeg,image/png,application/zip,application/x-zip-compressed,.jpg,.jpeg,.png,.zip';
  protected readonly TEMPLATE_TYPES = FileInputAccept.SPREADSHEET;
  protected readonly methods = [
    { value: 'direct', label: Messages.DIRECT_UPLOAD_METHOD },
    { value: 'template', label: Messages.TEMPLATE_FILE_METHOD },
  ];

  protected readonly activeTab = signal<unknown>('direct');
  protected readonly selectedPhotos = signal<readonly File[]>([]);
  protected readonly selectedZips = signal<readonly File[]>([]);
  /**
   * Set only by a template that passed validation, so a bad file chosen later leaves the earlier
   * rows in place.
   */
  protected readonly templateFile = signal<
    { name: string; rows: readonly TemplateRow[] } | undefined
  >(undefined);
  protected readonly error = signal('');
  protected readonly isUploading = signal(false);
  /**
   * Zip files come first, so the index of a zip file is the same here as in selectedZips, the list
   * that deleteFile removes from.
   */
  protected readonly files = computed(() => [...this.selectedZips(), ...this.selectedPhotos()]);
  private refused: readonly File[] = [];

  constructor() {
    // Stops an upload whose form goes away. The field is read at that moment, so an upload started
    // long after construction is covered too. Once the upload is over, the abort changes nothing.
    inject(DestroyRef).onDestroy(() => this.cancelUpload?.());
  }

  protected onInvalidFilesSelected(files: readonly File[]): void {
    this.refused = files;
    this.error.set(files.length ? Messages.REFUSED(files.map(({ name }) => name)) : '');
  }

  protected async onFilesSelected(files: readonly File[]): Promise<void> {
    // A photo of exactly MAX_BULK_PHOTO_BYTES is still accepted. Zip files are left out of this
    // check.
    const [photos, tooLarge]: [File[], File[]] = [[], []];
    // In steps, because the browser reads each size from the disk and there may be thousands of
    // files.
    await eachInSteps(
      files.filter(file => !isZip(file)),
      photo => (photo.size > MAX_BULK_PHOTO_BYTES ? tooLarge : photos).push(photo),
    );
    // Adds the photos that are too large to the files already refused, so that one message names
    // them all. If there are none, the message is cleared.
    this.onInvalidFilesSelected([...this.refused, ...tooLarge]);
    // A replaced photo keeps its place: a.png and b.png followed by a new a.png give the new
    // a.png, then b.png.
    this.selectedPhotos.update(chosen => merge(chosen, photos));
    this.selectedZips.update(chosen => merge(chosen, files.filter(isZip)));
  }

  protected async onTemplateSelected([file]: readonly File[]): Promise<void> {
    if (!file) return;
    const result = await validateTemplateFile(file);
    if (result.valid) this.templateFile.set({ name: file.name, rows: result.rows });
    // Somebody who has pressed "Upload" meanwhile was told that the template is missing.
    this.error.set(result.valid ? '' : result.error);
  }

  protected deleteFile(index: number): void {
    this.selectedZips.update(zips => zips.toSpliced(index, 1));
  }

  protected async upload(): Promise<void> {
    if (this.isUploading()) return;
    // The direct method uses an empty list, which is truthy, so NO_TEMPLATE appears only on the
    // template tab without an accepted template. A template chosen earlier is ignored while the
    // direct tab is active.
    const template = this.activeTab() === 'template' ? this.templateFile()?.rows : [];
    if (!template || !this.files().length) {
      this.error.set(template ? Messages.NO_FILES : Messages.NO_TEMPLATE);
      return;
    }

    this.error.set('');
    // Set before the first await, so a second press finds it true and returns at once.
    this.isUploading.set(true);
    // send answers false for a failure or a cancellation instead of rejecting, so the flag is
    // reset in those cases too.
    const isDone = await this.send(template);
    this.isUploading.set(false);
    if (!isDone) return;
    this.overlay.close(ModalOverlayActionType.SUBMIT);
    await this.modals.open({
      modalType: SystemAlertModalType.SUCCESS,
      heading: Messages.SUCCESS_DIALOG_TITLE,
      message: Messages.SUCCESS_DIALOG_MESSAGE,
    });
  }

  private async send(template: readonly TemplateRow[]): Promise<boolean> {
    // Written here and read by the progress window. The total counts chosen files, not photos:
    // three photos and one zip file make 4, however many photos the zip file holds.
    const [count, canCancel] = [signal(0), signal(true)];
    const cancel = new AbortController();
    const data: IdUploadProgress = {
      currentUploadCount: count,
      totalUploadCount: this.files().length,
      canCancel,
    };
    const progress = this.overlays.open(IdUploadProgressModalComponent, { data });
    this.cancelUpload = () => cancel.abort();
    progress.afterClosed.subscribe(({ type }) => {
      // SUBMIT means that the user confirmed the cancellation. The finally block below closes the
      // window with CLOSE, which must not count as one.
      if (type === ModalOverlayActionType.SUBMIT) cancel.abort();
    });
    try {
      await this.uploads.upload({
        files: this.files(),
        template,
        signal: cancel.signal,
        onStored: () => count.update(stored => stored + 1),
        onSubmitting: () => canCancel.set(false),
      });
      return true;
    } catch (error) {
      // A cancelled upload rejects just like a failed one, and the signal tells them apart. What
      // the user asked for is neither reported nor shown as an error.
      if (cancel.signal.aborted) return false;
      this.failures.report(error);
      this.error.set(withReason(Messages.UPLOAD_ERROR, error));
      return false;
    } finally {
      progress.close(ModalOverlayActionType.CLOSE);
    }
  }
}
