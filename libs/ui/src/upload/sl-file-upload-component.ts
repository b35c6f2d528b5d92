/*
 * Connects one upload to a form value, a preview and an error dialog. An effect watches the file
 * and starts or clears the upload. The upload reports its status to `reportStatus`, which passes
 * it to the form first and then to the parent. When it is done, the asset ID becomes the value,
 * while a failure keeps the form invalid until the user retries or removes the file in the dialog,
 * or until a new value or file arrives.
 */
import {
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  model,
  output,
  untracked,
} from '@angular/core';
import { type FormValueControl, transformedValue } from '@angular/forms/signals';
import { firstValueFrom } from 'rxjs';
import {
  SystemAlertCloseEventType,
  SystemAlertModalType,
} from '../alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '../alert-modal/system-alert-modal-service.ts';
import { toAssetUrl } from '../asset/asset-url.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { FileRefusedError } from '../source/file-uploader.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { createUpload } from './create-upload.ts';
import { FileUploadMessages } from './file-upload-messages.ts';
import { FileUploadStatus, isRunning, uploadErrorOf } from './file-upload-status.ts';
import { toAspectRatio } from './to-aspect-ratio.ts';

/**
 * Uploads the given file and shows its preview and progress. Its value is the asset ID. The form is
 * invalid while the upload is running or has failed.
 */
@Component({
  selector: 'sl-file-upload',
  imports: [SlIconComponent, SlSpinnerComponent],
  templateUrl: './sl-file-upload-component.html',
  styleUrl: './sl-file-upload-component.css',
  host: {
    '[class.own-ratio]': 'hasOwnRatio()',
    '[style.aspect-ratio]': 'boxRatio()',
    '[style.--preview-size.px]': 'boxRatio() || hasOwnRatio() ? null : previewSize()',
  },
})
export class SlFileUploadComponent implements FormValueControl<string> {
  private readonly alerts = inject(SystemAlertModalService);

  readonly value = model('');
  readonly file = input<File>();
  readonly accept = input('');
  readonly spinnerSize = input(40);
  /** The height of a preview without an aspect ratio, in pixels. */
  readonly previewSize = input(150);
  /** Either "w:h" or height divided by width. */
  readonly previewAspectRatio = input<string | number>('');
  /** Shows the picture with its own aspect ratio. */
  readonly correctPreviewAspectRatio = input(false, { transform: booleanAttribute });

  readonly status = output<FileUploadStatus>();
  readonly previewUrlOutput = output<string>();
  /**
   * Emits when the user removes a failed upload in the dialog, after the upload has been cleared.
   */
  readonly errorAcknowledged = output();
  /** Emits when the file has the type of a picture, but the browser can't show it. */
  readonly unreadable = output();

  protected readonly messages = FileUploadMessages;
  protected readonly FileUploadStatus = FileUploadStatus;
  protected readonly upload = createUpload({ onStatus: status => this.reportStatus(status) });
  protected readonly isRunning = computed(() => isRunning(this.upload.status()));
  /**
   * Shows the local preview during and after an upload, and the stored picture otherwise. If the
   * upload ended with `a` and the form then sets `other`, the IDs differ and `other` is shown.
   */
  protected readonly previewUrl = computed(() => {
    const status = this.upload.status();
    const isReplaced = status === FileUploadStatus.DONE && this.upload.assetId() !== this.value();
    const showsValue = status === FileUploadStatus.PENDING || isReplaced;
    return showsValue ? toAssetUrl(this.value()) : this.upload.previewUrl();
  });
  /**
   * Without a preview there is no picture to take the ratio from, so the box keeps the given ratio
   * until one appears.
   */
  protected readonly hasOwnRatio = computed(
    () => this.correctPreviewAspectRatio() && !!this.previewUrl(),
  );
  protected readonly boxRatio = computed(() =>
    this.hasOwnRatio() ? undefined : toAspectRatio(this.previewAspectRatio()),
  );

  /**
   * A status that is set here becomes the form's value or error. The asset ID is read at that
   * moment, so the upload must have stored it before it reports `DONE`. Other statuses leave the
   * value alone.
   */
  private readonly formStatus = transformedValue<string, FileUploadStatus>(this.value, {
    parse: status =>
      status === FileUploadStatus.DONE ? { value: this.upload.assetId() } : uploadErrorOf(status),
    // A value from outside resets the status to `PENDING`, which removes the error of an earlier
    // upload.
    format: () => FileUploadStatus.PENDING,
  });

  constructor() {
    effect(() => {
      this.file();
      // Only the file may trigger the effect. `restart` also reads `accept` and the state of the
      // upload, and if these were tracked, a change in them would upload the file again.
      untracked(() => this.restart());
    });
  }

  /** Uploads the file again. */
  restart(): void {
    const file = this.file();
    if (!file) {
      this.upload.clear();
      return;
    }
    // The promise is not awaited, because progress and result arrive through `onStatus`.
    void this.upload.start(file, this.accept());
    // Read right after the call, so `start` must set the preview URL before it first waits for
    // anything.
    this.previewUrlOutput.emit(this.upload.previewUrl());
  }

  /** Also cancels a running upload. */
  clearPreview(): void {
    this.upload.clear();
  }

  protected async explainError(): Promise<void> {
    const error = this.upload.error();
    // Errors other than a refusal, such as a lost connection, count as `other`. Only these offer a
    // retry, since a refused type or size would be refused again.
    const reason = error instanceof FileRefusedError ? error.reason : 'other';
    const { closed } = await this.alerts.open({
      modalType: SystemAlertModalType.ERROR,
      heading: this.messages.FAILED,
      message: this.messages.FAILURE[reason](this.file()?.name ?? ''),
      closeBtn: this.messages.REMOVE,
      confirmActionBtn: reason === 'other' ? this.messages.RETRY : '',
    });
    // If the dialog closes without an answer, this is undefined and the upload stays failed, so
    // the user can open the dialog again.
    const answer = await firstValueFrom(closed, { defaultValue: undefined });
    // The upload may have been restarted or cleared while the dialog was open. The answer then
    // belongs to an old error and must not affect the current upload.
    if (this.upload.error() !== error) return;
    if (answer?.type === SystemAlertCloseEventType.CONFIRM) this.restart();
    if (answer?.type === SystemAlertCloseEventType.CLOSE) {
      this.upload.clear();
      this.errorAcknowledged.emit();
    }
  }

  private reportStatus(status: FileUploadStatus): void {
    // The form comes first, so that a listener of `status` that reads the value on `DONE` already
    // finds the new asset ID.
    this.formStatus.set(status);
    this.status.emit(status);
  }
}
