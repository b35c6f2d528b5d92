import {
  Component,
  DestroyRef,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
} from '@angular/core';
import { type FormValueControl, transformedValue } from '@angular/forms/signals';
import { SlBtnComponent } from '../button/index.ts';
import { type ConfirmationDialogResult, SlConfirmationDialogComponent } from '../dialog/index.ts';
import { CHECK_RUNNING } from '../form/index.ts';
import { SlIconComponent } from '../icon/index.ts';
import { OverlayHost } from '../layer/index.ts';
import { SlSpinnerComponent } from '../spinner/index.ts';
import { FileUploadMessages } from './file-upload-messages.ts';
import { FileUploader } from '../source/index.ts';
import { type UploadedPicture, movePicture, toStoredPicture } from './uploaded-picture.ts';

/**
 * Several pictures in an order of the user's own. Its value is the list of those that are stored; the form
 * is not valid while one is on its way, or has failed and is still there.
 */
@Component({
  selector: 'sl-file-input-upload-many',
  imports: [SlBtnComponent, SlIconComponent, SlSpinnerComponent],
  templateUrl: './sl-file-input-upload-many-component.html',
  styleUrl: './sl-file-input-upload-many-component.css',
})
export class SlFileInputUploadManyComponent implements FormValueControl<readonly string[] | null> {
  private readonly uploader = inject(FileUploader);
  private readonly overlayHost = inject(OverlayHost);

  readonly value = model<readonly string[] | null>([]);
  readonly accept = input('image/*');
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly touch = output();

  protected readonly messages = FileUploadMessages;
  protected readonly pictures = transformedValue<
    readonly string[] | null,
    readonly UploadedPicture[]
  >(this.value, {
    parse: pictures => {
      const assets = pictures.flatMap(({ asset }) => asset ?? []);
      const kind = pictures.some(({ state }) => state === 'failed')
        ? 'uploadFailed'
        : CHECK_RUNNING;
      return {
        ...(assets.join() !== this.value()?.join() && { value: assets }),
        ...(assets.length < pictures.length && { error: { kind } }),
      };
    },
    format: assets => (assets ?? []).map(toStoredPicture),
  });

  protected readonly selectedIndex = linkedSignal<number, number>({
    source: () => this.pictures().length,
    computation: (length, previous) => Math.min(previous?.value ?? 0, length - 1),
  });
  protected readonly selected = computed(() => this.pictures()[this.selectedIndex()]);

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      for (const { file, url } of this.pictures()) if (file) URL.revokeObjectURL(url);
    });
  }

  protected filesInput(files: FileList | null): void {
    const picked = [...(files ?? [])].map((file): UploadedPicture => ({
      url: URL.createObjectURL(file),
      state: 'uploading',
      file,
    }));
    if (!picked.length) return;
    const first = this.pictures().length;
    this.pictures.update(pictures => [...pictures, ...picked]);
    this.selectedIndex.set(first);
    for (const picture of picked) void this.upload(picture);
  }

  protected retry(picture: UploadedPicture): void {
    this.replace(picture, { state: 'uploading' });
    void this.upload(picture);
  }

  protected move(to: number): void {
    this.pictures.set(movePicture(this.pictures(), this.selectedIndex(), to));
    this.selectedIndex.set(to);
  }

  protected confirmDeleteFile(index: number): void {
    const text = { description: this.messages.DELETE_QUESTION, deleteBtn: this.messages.DELETE };
    this.overlayHost
      .openDialog<ConfirmationDialogResult>(SlConfirmationDialogComponent, { data: { text } })
      .closed.subscribe(result => {
        if (result?.confirmed) this.deleteFile(index);
      });
  }

  protected deleteFile(index: number): void {
    this.pictures.update(pictures => pictures.toSpliced(index, 1));
    if (index > 0 && index === this.selectedIndex()) this.selectedIndex.set(index - 1);
  }

  private async upload(picture: UploadedPicture): Promise<void> {
    try {
      this.replace(picture, {
        state: 'stored',
        asset: await this.uploader.uploadFile(picture.file!),
      });
    } catch (error) {
      console.error(error);
      this.replace(picture, { state: 'failed' });
    }
  }

  /** The picture may have moved meanwhile, or be gone. */
  private replace({ url }: UploadedPicture, change: Partial<UploadedPicture>): void {
    this.pictures.update(pictures =>
      pictures.map(picture => (picture.url === url ? { ...picture, ...change } : picture)),
    );
  }
}
