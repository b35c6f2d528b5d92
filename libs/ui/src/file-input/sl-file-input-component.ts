import { Component, input, model, signal } from '@angular/core';
import { SlIconComponent } from '../icon/index.ts';

export const FileInputAccept = {
  SPREADSHEET:
    '.xlsx, .xls, .csv, text/csv,application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
} as const;

const FileInputMessages = { HEADING: (name: string) => `Upload or drag ${name} here.` } as const;

/** An area to press for the system's file picker, or to drop a file on. Its value is the latest pick. */
@Component({
  selector: 'sl-file-input',
  imports: [SlIconComponent],
  template: `
    <label [class.dragged-over]="isDraggedOver()">
      <sl-icon iconName="upload-o" />
      <span class="header-xs">{{ messages.HEADING(friendlyName()) }}</span>
      @if (helperText()) {
        <span class="helper">{{ helperText() }}</span>
      }
      <input
        #picker
        type="file"
        [accept]="accept()"
        (change)="pick(picker)"
        (dragenter)="isDraggedOver.set(true)"
        (dragleave)="isDraggedOver.set(false)"
        (drop)="isDraggedOver.set(false)"
      />
    </label>
  `,
  styleUrl: './sl-file-input-component.css',
})
export class SlFileInputComponent {
  readonly value = model<readonly File[]>([]);
  readonly accept = input('');
  /** What is picked, as in "photo". */
  readonly friendlyName = input.required<string>();
  readonly helperText = input('');

  protected readonly messages = FileInputMessages;
  protected readonly isDraggedOver = signal(false);

  protected pick(picker: HTMLInputElement): void {
    if (picker.files?.length) this.value.set([...picker.files]);
    // The same file may be picked again once it is corrected.
    picker.value = '';
  }
}
