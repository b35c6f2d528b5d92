import { Component, computed, inject, input, model, output, signal } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { toAssetUrl } from '../asset/index.ts';
import { FormErrorComponent } from '../form/index.ts';
import { SlIconComponent } from '../icon/index.ts';
import { FileUploader } from '../source/index.ts';
import { SlSpinnerComponent } from '../spinner/index.ts';
import { FileUploadMessages } from './file-upload-messages.ts';

type UploadStatus = 'VALID' | 'PENDING' | 'INVALID';

/** One picture, which is stored as soon as it is picked. Its value is the reference of the stored one. */
@Component({
  selector: 'sl-file-input-upload',
  imports: [FormErrorComponent, SlIconComponent, SlSpinnerComponent],
  template: `
    <label [style.aspect-ratio]="previewAspectRatio().replace(':', '/')">
      <input
        #picker
        type="file"
        class="visually-hidden"
        [accept]="accept()"
        [attr.aria-label]="customTitleText()"
        [disabled]="status() === 'PENDING'"
        (change)="upload(picker.files?.[0]); picker.value = ''"
      />
      @if (status() === 'PENDING') {
        <sl-spinner />
      } @else if (url(); as url) {
        <img alt="" [src]="url" />
      } @else {
        <sl-icon [iconName]="icon()" />
        {{ customTitleText() }}
      }
    </label>
    @if (status() === 'INVALID') {
      <sl-form-error>{{ messages.UPLOAD_ERROR }}</sl-form-error>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    label {
      --sl-icon-size: 1.5rem;
      position: relative;
      display: grid;
      place-content: center;
      place-items: center;
      gap: 0.25rem;
      border: 1px dashed var(--sl-border-control);
      border-radius: var(--sl-radius-medium);
      font: var(--sl-type-label-md);
      color: var(--sl-primary);
      cursor: pointer;
    }
    label:has(:focus-visible) {
      outline: 2px solid var(--sl-focus);
      outline-offset: 2px;
    }
    img {
      position: absolute;
      width: 100%;
      height: 100%;
      inset: 0;
      object-fit: contain;
    }
  `,
})
export class SlFileInputUploadComponent implements FormValueControl<string> {
  private readonly uploader = inject(FileUploader);

  readonly value = model('');
  readonly accept = input('image/*');
  readonly icon = input('sl-photo-camera');
  readonly customTitleText = input.required<string>();
  /** Width to height, as in "16:9". */
  readonly previewAspectRatio = input('1:1');
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- forms know `statusChange` as their own
  readonly onStatusChange = output<UploadStatus>();

  protected readonly messages = FileUploadMessages;
  protected readonly status = signal<UploadStatus>('VALID');
  protected readonly url = computed(() => toAssetUrl(this.value()));

  protected async upload(file: File | undefined): Promise<void> {
    if (!file) return;
    this.tell('PENDING');
    try {
      this.value.set(await this.uploader.uploadFile(file));
      this.tell('VALID');
    } catch (error) {
      console.error(error);
      this.tell('INVALID');
    }
  }

  private tell(status: UploadStatus): void {
    this.status.set(status);
    this.onStatusChange.emit(status);
  }
}
