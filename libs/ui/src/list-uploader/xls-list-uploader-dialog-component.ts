import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import type { RowRules } from './check-rows.ts';
import type { UploadRow } from './upload-fields.ts';
import { XlsListUploaderComponent } from './xls-list-uploader-component.ts';

export interface XlsListUploaderDialogData extends Partial<RowRules> {
  readonly file?: File | undefined;
}

/** For `OverlayHost.openDialog`. Closes with the rows of the file, or without a result. */
@Component({
  selector: 'sl-xls-list-uploader-dialog',
  imports: [XlsListUploaderComponent],
  template: `
    <sl-xls-list-uploader
      [title]="data.file?.name ?? ''"
      [file]="data.file"
      [fields]="data.fields ?? []"
      [onValidate]="data.onValidate"
      [allowDuplicateRows]="data.allowDuplicateRows"
      [allowNoIdField]="data.allowNoIdField"
      (listSubmitted)="layer.close($event)"
    />
  `,
  styles: `
    :host {
      display: block;
      width: 56rem;
      max-width: calc(100vw - 2rem);
      padding: clamp(1rem, 3vw, 1.5rem);
    }
  `,
})
export class XlsListUploaderDialogComponent {
  protected readonly data = inject<XlsListUploaderDialogData>(DIALOG_DATA);
  protected readonly layer = inject<DialogRef<readonly UploadRow[]>>(DialogRef);
}
