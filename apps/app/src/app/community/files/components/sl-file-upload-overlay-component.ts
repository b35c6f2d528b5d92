/*
 * Takes the files left behind by a file list, lets the user rename them, and saves them together
 * once all are uploaded. The Upload button starts the BulkUpload, whose status drives the rest: an
 * effect reports a failed upload, or saves when the status becomes DONE. A successful save emits
 * the new file list as an event, shows a success message and closes the overlay after a short
 * delay. Pending files are taken once, at initialization, under a key made from `groupHash`.
 */
import {
  Component,
  DestroyRef,
  Injector,
  type OnInit,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import type { FileDetails } from '#generated/group_manager';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlSuccessDialogService } from '#ui/success/sl-success-dialog-service.ts';
import { FileUploadStatus } from '#ui/upload/file-upload-status.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { FileUploadManager } from '#app/shared/file-upload/file-upload-manager.ts';
import { FileUploadOverlayMessages } from '../files-messages.ts';
import { pendingFilesKey } from '../pending-files-key.ts';
import { BulkUpload, type FileUploadOption, isEdited } from '../bulk-upload.ts';
import { SlBulkFileUploadComponent } from '../upload/sl-bulk-file-upload-component.ts';

/**
 * In milliseconds. Leaves the overlay open for 1.5 seconds after the success message appears.
 */
const CLOSE_DELAY = 1500;

/** Uploads the files that were picked in a file list, and saves them in its Sorla or group. */
@Component({
  selector: 'sl-file-upload-overlay',
  imports: [SlBtnComponent, SlBulkFileUploadComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary [overlayTitle]="messages.TITLE" [isChanged]="isChanged()">
      <sl-bulk-file-upload
        [upload]="upload()"
        [isSaving]="isSaved() || calls.isRunning()"
        (lastRemoved)="close()"
      />
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.dismiss()">{{ messages.CANCEL }}</sl-btn>
        <sl-btn
          icon="upload-o"
          [disabled]="!canUpload()"
          [loading]="isBusy()"
          (pressed)="start()"
          >{{ messages.UPLOAD }}</sl-btn
        >
      </ng-template>
    </sl-overlay-primary>
  `,
})
export class SlFileUploadOverlayComponent implements OnInit {
  private readonly events = inject(ContentEvents);
  private readonly injector = inject(Injector);
  private readonly lifetime = inject(DestroyRef);
  private readonly manager = inject(FileUploadManager);
  private readonly root = inject(RootService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly success = inject(SlSuccessDialogService);
  protected readonly calls = injectCallRunner();
  protected readonly overlay = inject(ModalOverlayRef);

  /** Undefined for the files of the Sorla. */
  readonly groupHash = input<string>();
  /** Saves the uploaded files, and resolves to all files of the Sorla or group. */
  readonly save = input.required<(files: readonly FileUploadOption[]) => Promise<FileDetails[]>>();

  protected readonly messages = FileUploadOverlayMessages;
  /**
   * An empty placeholder, because the inputs that lead to the files can't be read before
   * `ngOnInit`.
   */
  protected readonly upload = signal(new BulkUpload([]));
  /**
   * Never reset, so the Upload button stays busy during the delay before closing and the files
   * can't be saved twice.
   */
  protected readonly isSaved = signal(false);
  protected readonly isBusy = computed(
    () =>
      this.isSaved() ||
      this.calls.isRunning() ||
      this.upload().status() === FileUploadStatus.UPLOADING,
  );
  /**
   * True after a failed save too. The files are already uploaded then, and only saving is repeated.
   */
  protected readonly canUpload = computed(
    () => this.upload().isValid() && this.upload().status() !== FileUploadStatus.ERROR_UNKNOWN,
  );

  /**
   * Files that were only picked can be picked again, so closing the overlay doesn't ask about them.
   * While they are being saved, nothing can be discarded any more.
   */
  protected readonly isChanged = computed(
    () =>
      !this.isSaved() &&
      !this.calls.isRunning() &&
      (this.upload().isStarted() || this.upload().items().some(isEdited)),
  );
  private closing: ReturnType<typeof setTimeout> | undefined;
  /**
   * The message about the current failed upload, kept so that it can be dismissed when the status
   * changes.
   */
  private uploadFailure: SystemAlertSnackbarRef | undefined;

  constructor() {
    effect(() => {
      const status = this.upload().status();
      // Only the status may trigger this effect. `followUploads` also reads the items and, through
      // `store`, the options and inputs. If those were tracked, a change to them could save the
      // files again.
      untracked(() => this.followUploads(status));
    });
    this.lifetime.onDestroy(() => {
      // Otherwise it would close another overlay that is open by then.
      clearTimeout(this.closing);
      // Called because `remove` releases the preview URLs of pictures, which would otherwise hold
      // memory until the page is unloaded. The loop runs over the original array, since each
      // removal sets a new one.
      for (const { id } of this.upload().items()) this.upload().remove(id);
    });
  }

  ngOnInit(): void {
    const key = pendingFilesKey(this.groupHash());
    const files = this.manager.getPendingFiles(key) ?? [];
    // Cleared at once, so that opening the overlay again doesn't offer the same files.
    this.manager.clearPendingFiles(key);
    this.upload.set(new BulkUpload(files));
    if (files.length) return;
    this.snackBar.error(this.messages.NO_FILES);
    // Closing waits until the overlay has rendered. The injector is passed because `ngOnInit` runs
    // outside an injection context.
    afterNextRender(() => this.close(), { injector: this.injector });
  }

  protected start(): void {
    // DONE at this point means that an earlier save failed. The status doesn't change again then,
    // so the effect won't run and the save has to be repeated from here.
    if (this.upload().status() === FileUploadStatus.DONE) void this.store();
    else this.upload().start();
  }

  protected close(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  /**
   * Dismisses the previous failure message first, so at most one is open and none outlasts the
   * failure.
   */
  private followUploads(status: FileUploadStatus): void {
    this.uploadFailure?.dismiss();
    this.uploadFailure =
      status === FileUploadStatus.ERROR_UNKNOWN
        ? this.snackBar.error(this.messages.UPLOAD_FAILED)
        : undefined;
    // A started upload whose last file was removed counts as DONE too, and without the check for
    // items an empty list would be saved.
    if (status === FileUploadStatus.DONE && this.upload().items().length) void this.store();
  }

  private async store(): Promise<void> {
    // Read before the wait, so the number in the success message is the number of files that were
    // saved.
    const options = this.upload().options();
    const groupHash = this.groupHash();
    const save = async () => {
      const files = await this.root.addLoadingPromise(this.save()(options));
      // Carries the complete list returned by the save, not just the added files, along with
      // whether it belongs to a group or the Sorla.
      this.events.emitFileUpdateEvent(
        groupHash ? { groupHash, files } : { sorlaFileUpdate: true, files },
      );
    };
    // After a failure `isSaved` stays false, which leaves the Upload button available for another
    // attempt.
    if (!(await this.calls.run(save, { failed: this.messages.SAVE_FAILED, retry: false }))) return;
    this.isSaved.set(true);
    this.success.open({ text: this.messages.SAVED(options.length) });
    // The overlay may have been dismissed during the save. Its cleanup has already run then and
    // couldn't clear a timer that is set afterwards.
    if (!this.lifetime.destroyed) this.closing = setTimeout(() => this.close(), CLOSE_DELAY);
  }
}
