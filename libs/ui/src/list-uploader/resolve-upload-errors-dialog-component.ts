import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { DialogFrameComponent } from '../dialog/dialog-frame-component.ts';
import { SlScrollBoxComponent } from '../list/sl-scroll-box-component.ts';
import { type UploadRecordError, injectErrorDownload } from './inject-error-download.ts';
import { UploadErrorMessages } from './list-uploader-messages.ts';

export interface ResolveUploadErrorsDialogData {
  readonly errors: readonly UploadRecordError[];
  readonly columnNames: readonly string[];
  readonly dialogText: string;
  /** The number to add to a `recordIndex` to get the row's number in the file. */
  readonly errorOffset: number;
}

/** The index of the row to correct, or true to remove all listed rows. */
export type ResolveUploadErrorsResult = number | true;

/** Lists the rows that can't be imported as they are. */
@Component({
  selector: 'sl-resolve-upload-errors-dialog',
  imports: [DialogFrameComponent, SlBtnComponent, SlScrollBoxComponent],
  template: `
    <sl-dialog-frame [heading]="messages.HEADING(data.errors.length)" [message]="data.dialogText">
      <div class="actions">
        <sl-btn
          variant="outlined"
          size="small"
          [loading]="download.running() === 'csv'"
          (pressed)="downloadCsv()"
        >
          {{ messages.DOWNLOAD_CSV }}
        </sl-btn>
        <sl-btn
          variant="outlined"
          size="small"
          [loading]="download.running() === 'xlsx'"
          (pressed)="downloadXlsx()"
        >
          {{ messages.DOWNLOAD_XLSX }}
        </sl-btn>
        <sl-btn class="remove" variant="destructive" size="small" (pressed)="clearErrors()">
          {{ messages.REMOVE_ROWS }}
        </sl-btn>
      </div>
      <sl-scroll-box [items]="data.errors">
        <ng-template let-error>
          <button
            type="button"
            [disabled]="error.recordIndex < 0"
            (click)="goToError(error.recordIndex)"
          >
            {{ messages.LINE(error.recordIndex + data.errorOffset, error.errorMessage) }}
          </button>
        </ng-template>
      </sl-scroll-box>
    </sl-dialog-frame>
  `,
  styleUrl: './resolve-upload-errors-dialog-component.css',
})
export class ResolveUploadErrorsDialogComponent {
  private readonly layer = inject<DialogRef<ResolveUploadErrorsResult>>(DialogRef);
  protected readonly data = inject<ResolveUploadErrorsDialogData>(DIALOG_DATA);
  protected readonly download = injectErrorDownload();
  protected readonly messages = UploadErrorMessages;

  protected goToError(index: number): void {
    this.layer.close(index);
  }

  protected clearErrors(): void {
    this.layer.close(true);
  }

  protected downloadXlsx(): Promise<void> {
    return this.download.save('xlsx', this.data.columnNames, this.data.errors);
  }

  protected downloadCsv(): Promise<void> {
    return this.download.save('csv', this.data.columnNames, this.data.errors);
  }
}
