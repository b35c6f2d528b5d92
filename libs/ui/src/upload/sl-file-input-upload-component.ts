import {
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { outputFromObservable, toObservable } from '@angular/core/rxjs-interop';
import { type FormValueControl, transformedValue } from '@angular/forms/signals';
import { IMAGE_UPLOAD_ACCEPT, matchesAccept } from '#domain/file/matches-accept.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '../alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlFileInputComponent } from '../file-input/sl-file-input-component.ts';
import { FormErrorComponent } from '../form/form-error-component.ts';
import { FormErrorMessages } from '../form/form-error-messages.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { FileUploadMessages } from './file-upload-messages.ts';
import { FileUploadStatus, isRunning, uploadErrorOf } from './file-upload-status.ts';
import { SlFileUploadComponent } from './sl-file-upload-component.ts';
import { toAspectRatio } from './to-aspect-ratio.ts';
import { type UploadedPicture, toPickedPicture, toStoredPicture } from './uploaded-picture.ts';

/**
 * A field for one picture, which is uploaded as soon as it is chosen. Its value is the asset ID or
 * the fallback. The form is invalid while the upload is running or has failed.
 */
@Component({
  selector: 'sl-file-input-upload',
  imports: [
    FormErrorComponent,
    SlBtnComponent,
    SlFileInputComponent,
    SlFileUploadComponent,
    SlIconComponent,
  ],
  templateUrl: './sl-file-input-upload-component.html',
  styleUrl: './sl-file-input-upload-component.css',
})
export class SlFileInputUploadComponent implements FormValueControl<string> {
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private refusal: SystemAlertSnackbarRef | undefined;
  /** The value before the last pick. */
  private replaced = '';

  readonly value = model('');
  readonly accept = input(IMAGE_UPLOAD_ACCEPT);
  /** Lets the file picker accept several files. Only the first one is used. */
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly id = input<string>();
  readonly icon = input('sl-photo-camera');
  readonly customTitleText = input('');
  readonly customBottomText = input('');
  readonly friendlyName = input<string>(FileUploadMessages.FRIENDLY_NAME);
  readonly showFileDetails = input(true, { transform: booleanAttribute });
  readonly changeText = input<string>(FileUploadMessages.CHANGE);
  readonly previewSize = input(150);
  /** The aspect ratio (width to height), as in "16:9". */
  readonly previewAspectRatio = input('');
  readonly correctPreviewAspectRatio = input(false, { transform: booleanAttribute });
  /** The value after a reset or a failed upload. */
  readonly fallback = input<string>();
  /** Gives the field a round outline. */
  readonly radius = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly touched = input(false);

  /** A value that the form sets replaces the chosen picture and cancels its upload. */
  protected readonly picture = transformedValue<string, UploadedPicture>(this.value, {
    parse: ({ asset, status }) => ({
      ...(asset !== this.value() && { value: asset }),
      ...uploadErrorOf(status),
    }),
    format: toStoredPicture,
  });
  private readonly validity = computed(() => {
    const { status } = this.picture();
    if (this.disabled()) return 'DISABLED';
    if (isRunning(status)) return 'PENDING';
    return status === FileUploadStatus.ERROR_UNKNOWN ? 'INVALID' : 'VALID';
  });

  readonly touch = output();
  /* eslint-disable @angular-eslint/no-output-on-prefix -- forms know `statusChange` as their own */
  readonly onFileUpload = output<File>();
  readonly onStatusChange = outputFromObservable(toObservable(this.validity));
  /* eslint-enable @angular-eslint/no-output-on-prefix */

  readonly hasFallback = computed(() => this.fallback() !== undefined);
  readonly isFallback = computed(() => this.value() === this.fallback());
  readonly shouldShowChangeOverlay = computed(() => !!this.value() && !this.picture().file);

  protected readonly messages = FileUploadMessages;
  protected readonly requiredMessage = FormErrorMessages['required'];
  protected readonly aspectRatio = computed(() => toAspectRatio(this.previewAspectRatio()));
  protected readonly files = computed(() => [this.picture().file ?? []].flat());
  protected readonly isEmpty = computed(() => !this.value() && !this.picture().file);

  private readonly fileInput = viewChild.required(SlFileInputComponent);

  click(): void {
    this.fileInput().triggerInput();
  }

  /** Clears the field without marking it as touched. */
  reset(): void {
    this.picture.set(toStoredPicture(''));
  }

  cancel(): void {
    this.reset();
    this.touch.emit();
  }

  resetToFallback(): void {
    this.picture.set(toStoredPicture(this.fallback() ?? ''));
  }

  protected pick([file]: readonly File[]): void {
    if (!file) return;
    this.refusal?.dismiss();
    this.replaced = this.value();
    this.picture.set({ ...toPickedPicture(file), asset: this.replaced });
    // Users can choose files of other types in the picker, too.
    if (!matchesAccept(file, this.accept())) this.refuse();
  }

  protected refuse(): void {
    const { file } = this.picture();
    this.refusal = this.snackBar.error(FileUploadMessages.NO_PICTURE(file?.name ?? ''));
    this.picture.set(toStoredPicture(this.replaced));
  }

  protected followUpload(status: FileUploadStatus, asset: string): void {
    const { file } = this.picture();
    if (!file) return;
    this.picture.set({ file, status, asset });
    if (status === FileUploadStatus.DONE) this.onFileUpload.emit(file);
  }
}
