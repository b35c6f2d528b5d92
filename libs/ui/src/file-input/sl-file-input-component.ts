import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { matchesAccept } from '#domain/file/matches-accept.ts';
import {
  CameraAuthorizationStatus,
  readCameraPermission,
} from '#platform/camera/camera-permission.ts';
import {
  hasCameraActionSheet,
  isCameraDismissal,
  openCameraActionSheet,
} from '#platform/camera/open-camera-action-sheet.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '../alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '../alert-modal/system-alert-modal-service.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { FailureService } from '../failure/failure-service.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { FileInputMessages } from './file-input-messages.ts';
import { FileInputDisplayType } from './file-input-options.ts';

const namesOf = (files: readonly File[]) => files.map(({ name }) => name).join(', ');

/**
 * Accepts files from the system's file picker, by drag and drop, or from the phone's camera. Its
 * value is the latest selection. Projected content replaces the title.
 */
@Component({
  selector: 'sl-file-input',
  imports: [NgTemplateOutlet, SlBtnComponent, SlIconComponent],
  templateUrl: './sl-file-input-component.html',
  styleUrl: './sl-file-input-component.css',
  host: {
    '[attr.data-analytics]': 'id()',
    '[attr.data-test]': 'id()',
    '[class.drop-area]': 'isDropArea()',
    '[class.dragged-over]': 'isDraggedOver()',
    '[class.show-overflow]': 'customBottomText()',
    '(dragover)': 'allowDrop($event)',
    '(dragleave)': 'isDraggedOver.set(false)',
    '(drop)': 'drop($event)',
    '(focusout)': 'touch.emit()',
  },
})
export class SlFileInputComponent implements FormValueControl<readonly File[]> {
  private readonly failures = inject(FailureService);
  private readonly modal = inject(SystemAlertModalService);
  private readonly runtime = inject(AppRuntimeService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  readonly value = model<readonly File[]>([]);
  /** Names the control for analytics and tests. */
  readonly id = input<string>();
  readonly displayStyle = input<FileInputDisplayType>(FileInputDisplayType.DROP_AREA);
  readonly accept = input('');
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly icon = input('upload-o');
  readonly iconNamespace = input('sorla');
  /** Replaces `icon` in a narrow drop area. */
  readonly compactIcon = input('');
  readonly customTitleText = input('');
  readonly customBottomText = input('');
  readonly helperText = input('');
  /** The kind of file, such as "photo". */
  readonly friendlyName = input<string>(FileInputMessages.FRIENDLY_NAME);
  readonly showFileDetails = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
  readonly touch = output();

  private readonly cameraIsOpen = signal(false);
  /** True from the press that offers the camera until its photo has arrived. */
  readonly waitsForCamera = this.cameraIsOpen.asReadonly();

  protected readonly styles = FileInputDisplayType;
  protected readonly isDraggedOver = signal(false);
  protected readonly isDropArea = computed(() =>
    [FileInputDisplayType.DROP_AREA, FileInputDisplayType.CAMERA_IMAGE].some(
      style => style === this.displayStyle(),
    ),
  );
  protected readonly title = computed(() => {
    if (this.customTitleText()) return this.customTitleText();
    if (!this.isDropArea()) return FileInputMessages.ADD;
    return FileInputMessages.HEADING(this.friendlyName(), !this.runtime.isNativeApp());
  });
  protected readonly details = computed(() => this.showFileDetails() && namesOf(this.value()));

  private readonly picker = viewChild.required<ElementRef<HTMLInputElement>>('picker');
  private isTriggering = false;
  /** The message about the files that were dropped last. It closes when others are picked. */
  private refusal: SystemAlertSnackbarRef | undefined;

  /** Opens the system's file picker, also on a phone. */
  triggerInput(): void {
    this.isTriggering = true;
    this.picker().nativeElement.click();
    this.isTriggering = false;
  }

  /** On phones, offers the camera first if photos or videos are accepted. */
  protected offerCamera(click: Event): void {
    const takePhoto = this.accept().includes('image/');
    const takeVideo = this.accept().includes('video/');
    if (this.isTriggering || !(takePhoto || takeVideo) || !hasCameraActionSheet()) return;
    click.preventDefault();
    void this.useCamera({ takePhoto, takeVideo });
  }

  protected readPicker(picker: HTMLInputElement): void {
    this.pick([...(picker.files ?? [])]);
    // Lets the user choose the same file again after correcting it.
    picker.value = '';
  }

  protected allowDrop(event: DragEvent): void {
    event.preventDefault();
    this.isDraggedOver.set(!this.disabled());
  }

  /** Browsers apply `accept` only in their file picker, so check dropped files here. */
  protected drop(event: DragEvent): void {
    event.preventDefault();
    this.isDraggedOver.set(false);
    if (this.disabled()) return;
    const files = [...(event.dataTransfer?.files ?? [])];
    const refused = files.filter(file => !matchesAccept(file, this.accept()));
    this.pick(files.filter(file => !refused.includes(file)));
    if (refused.length)
      this.refusal = this.snackBar.error(FileInputMessages.WRONG_TYPE(namesOf(refused)));
  }

  private async useCamera(offers: { takePhoto: boolean; takeVideo: boolean }): Promise<void> {
    this.cameraIsOpen.set(true);
    try {
      const { action, files } = await openCameraActionSheet({
        ...offers,
        fromLibrary: true,
        ignoreFromLibrarySelection: true,
      });
      if (action === 'fromLibrary') await this.openLibrary();
      else this.pick(files);
    } catch (error) {
      if (isCameraDismissal(error)) return;
      this.failures.report(error);
      const permission = await readCameraPermission().catch(() => undefined);
      const isDenied = permission === CameraAuthorizationStatus.DENIED;
      this.snackBar.error(FileInputMessages[isDenied ? 'CAMERA_DENIED' : 'CAMERA_ERROR']);
    } finally {
      this.cameraIsOpen.set(false);
    }
  }

  /**
   * The browser opens its file picker only within seconds of a press, and the press in the phone's
   * sheet doesn't count.
   */
  private async openLibrary(): Promise<void> {
    const isPressed = !('userActivation' in navigator) || navigator.userActivation.isActive;
    const question = {
      heading: FileInputMessages.LIBRARY_TITLE,
      confirmActionBtn: FileInputMessages.LIBRARY_OPEN,
      closeBtn: FileInputMessages.CANCEL,
    };
    if (isPressed || (await this.modal.confirm(question))) this.triggerInput();
  }

  private pick(files: readonly File[]): void {
    this.refusal?.dismiss();
    if (files.length) this.value.set(this.multiple() ? files : files.slice(0, 1));
  }
}
