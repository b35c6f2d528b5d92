import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type TemplateRef,
  booleanAttribute,
  contentChild,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { matchesAccept } from '#domain/file/matches-accept.ts';
import { SlFileInputComponent } from './sl-file-input-component.ts';

/**
 * A drop zone whose content comes from the caller, in a template named `dropzone` with the context
 * `{ isDragging, includesInvalidFiles }`. A press anywhere in it opens the file picker.
 */
@Component({
  selector: 'sl-form-file',
  imports: [NgTemplateOutlet, SlFileInputComponent],
  template: `
    <sl-file-input
      [accept]="accept()"
      [multiple]="multiple()"
      (click)="$event.stopPropagation()"
      (valueChange)="handle($event)"
    />
    <ng-container
      [ngTemplateOutlet]="dropzone() ?? null"
      [ngTemplateOutletContext]="{
        isDragging: isDragging(),
        includesInvalidFiles: includesInvalidFiles(),
      }"
    />
  `,
  styles: `
    :host {
      display: block;
    }
    :host sl-file-input {
      display: none;
    }
  `,
  host: {
    role: 'group',
    '[attr.data-test]': 'id()',
    '[tabIndex]': 'disabled() ? -1 : 0',
    '[class.active-drag]': 'isDragging()',
    '(click)': 'openPicker()',
    '(keydown.enter)': 'openByKey($event)',
    '(keydown.space)': 'openByKey($event)',
    '(dragover)': 'dragOver($event)',
    '(dragleave)': 'endDrag($event)',
    '(drop)': 'drop($event)',
  },
})
export class SlFormFileComponent {
  readonly id = input<string>();
  readonly accept = input('');
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });

  readonly fileChange = output<File[]>();
  /** Emits the files that `accept` refuses, before `fileChange`. The list may be empty. */
  readonly invalidFileChange = output<File[]>();

  protected readonly dropzone = contentChild<TemplateRef<unknown>>('dropzone');
  protected readonly isDragging = signal(false);
  protected readonly includesInvalidFiles = signal(false);
  private readonly picker = viewChild.required(SlFileInputComponent);

  protected openPicker(): void {
    if (!this.disabled()) this.picker().triggerInput();
  }

  protected openByKey(event: Event): void {
    // Key presses on buttons in the zone belong to these buttons.
    if (event.target !== event.currentTarget) return;
    event.preventDefault();
    this.openPicker();
  }

  protected dragOver(event: DragEvent): void {
    event.preventDefault();
    if (this.disabled()) return;
    // During a drag, browsers provide the types of the files but not their names.
    const isRefused = ({ kind, type }: DataTransferItem) =>
      kind === 'file' && !matchesAccept({ name: '', type }, this.accept());
    this.isDragging.set(true);
    this.includesInvalidFiles.set([...(event.dataTransfer?.items ?? [])].some(isRefused));
  }

  protected endDrag(event: DragEvent): void {
    event.preventDefault();
    this.isDragging.set(false);
    this.includesInvalidFiles.set(false);
  }

  protected drop(event: DragEvent): void {
    this.endDrag(event);
    const files = [...(event.dataTransfer?.files ?? [])];
    if (files.length && !this.disabled()) this.handle(files);
  }

  protected handle(files: readonly File[]): void {
    const isAccepted = (file: File) => matchesAccept(file, this.accept());
    this.invalidFileChange.emit(files.filter(file => !isAccepted(file)));
    this.fileChange.emit(files.filter(isAccepted).slice(0, this.multiple() ? undefined : 1));
  }
}
