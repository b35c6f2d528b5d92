/*
 * Keeps a list of stored and picked pictures beside the form's value and derives the value from
 * it. New files join the end of the list at once, and `followUpload` merges their progress into
 * it, which updates the value and the error. A value set from outside rebuilds the list. The
 * selected index follows the length of the list, and retrying, moving and deleting work with
 * positions in it.
 */
import {
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  viewChildren,
} from '@angular/core';
import { type FormValueControl, transformedValue } from '@angular/forms/signals';
import { IMAGE_UPLOAD_ACCEPT, matchesAccept } from '#domain/file/matches-accept.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '../alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import {
  type ConfirmationDialogResult,
  SlConfirmationDialogComponent,
} from '../dialog/sl-confirmation-dialog-component.ts';
import { SlFileInputComponent } from '../file-input/sl-file-input-component.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { FileUploadMessages } from './file-upload-messages.ts';
import { FileUploadStatus, uploadErrorOf } from './file-upload-status.ts';
import { SlFileUploadComponent } from './sl-file-upload-component.ts';
import {
  type UploadedPicture,
  movePicture,
  toPickedPicture,
  toStoredPicture,
} from './uploaded-picture.ts';

/**
 * A field for several pictures, which the user can arrange. Its value contains the uploaded ones.
 * The form is invalid while an upload is running, or has failed and wasn't removed.
 */
@Component({
  selector: 'sl-file-input-upload-many',
  imports: [SlBtnComponent, SlFileInputComponent, SlFileUploadComponent],
  templateUrl: './sl-file-input-upload-many-component.html',
  styleUrl: './sl-file-input-upload-many-component.css',
})
export class SlFileInputUploadManyComponent implements FormValueControl<readonly string[] | null> {
  private readonly overlayHost = inject(OverlayHost);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  /**
   * The latest refusal message, kept so that the next choice of files can dismiss it.
   */
  private refusal: SystemAlertSnackbarRef | undefined;

  readonly value = model<readonly string[] | null>([]);
  readonly accept = input(IMAGE_UPLOAD_ACCEPT);
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly touch = output();

  protected readonly messages = FileUploadMessages;
  protected readonly FileUploadStatus = FileUploadStatus;
  protected readonly pictures = transformedValue<
    readonly string[] | null,
    readonly UploadedPicture[]
  >(this.value, {
    // Runs when the list is set. Pictures without an asset are left out: a, c (uploading) and b
    // give `['a', 'b']`. The arrays are compared by content, so a mere change of status doesn't
    // write a new array to the value.
    parse: pictures => {
      const assets = pictures.map(({ asset }) => asset).filter(Boolean);
      return {
        ...(assets.join() !== this.value()?.join() && { value: assets }),
        ...uploadErrorOf(...pictures.map(({ status }) => status)),
      };
    },
    // Null counts as an empty list. Pictures that are still being uploaded are not in the value,
    // so they are dropped when the form sets a new one.
    format: assets => (assets ?? []).map(toStoredPicture),
  });

  /**
   * Keeps the index within the list when its length changes: index 3 becomes 2 when three pictures
   * are left. An empty list gives -1, and the lower limit of 0 selects the first picture once
   * there is one again.
   */
  protected readonly selectedIndex = linkedSignal<number, number>({
    source: () => this.pictures().length,
    computation: (length, previous) => Math.min(Math.max(previous?.value ?? 0, 0), length - 1),
  });
  protected readonly selected = computed(() => this.pictures()[this.selectedIndex()]);

  /**
   * `retry` looks these up by the index of the picture, so they must be rendered one per picture
   * and in the order of the list.
   */
  private readonly uploads = viewChildren(SlFileUploadComponent);

  protected filesInput(files: readonly File[]): void {
    this.refusal?.dismiss();
    // Read before the list grows, this is the index of the first new picture. If a single new file
    // is refused after two stored pictures, the index 2 is limited to 1 again.
    const first = this.pictures().length;
    this.pictures.update(pictures => [...pictures, ...files.map(toPickedPicture)]);
    this.selectedIndex.set(first);
    // Users can choose files of other types in the picker, too.
    this.refuse(...files.filter(file => !matchesAccept(file, this.accept())));
  }

  protected refuse(...files: readonly File[]): void {
    if (!files.length) return;
    const names = files.map(({ name }) => name).join(', ');
    this.refusal = this.snackBar.error(FileUploadMessages.NO_PICTURE(names));
    // Files are compared by identity, so another file with the same name stays. Stored pictures
    // have no file and are kept.
    this.pictures.update(pictures => pictures.filter(({ file }) => !file || !files.includes(file)));
  }

  protected retry(): void {
    this.uploads()[this.selectedIndex()]?.restart();
  }

  /**
   * The target is the index after the move: from 2 to 1 turns a, b, c, d into a, c, b, d. The
   * length stays the same, so the selection must be set here to follow the picture.
   */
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
    // Selects the left neighbour, or the next picture if the first one was deleted. If the last
    // one was selected, the shorter list has already lowered the index, and the condition is
    // false.
    if (index > 0 && index === this.selectedIndex()) this.selectedIndex.set(index - 1);
  }

  /**
   * Finds the picture by its file, because its index and its object can change during the upload.
   */
  protected followUpload({ file }: UploadedPicture, change: Partial<UploadedPicture>): void {
    this.pictures.update(pictures =>
      pictures.map(picture => (picture.file === file ? { ...picture, ...change } : picture)),
    );
  }
}
