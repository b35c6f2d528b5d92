export { ListUploadState } from './list-upload-state.ts';
export {
  ListUploaderSummaryComponent,
  type UploadSummaryRow,
} from './list-uploader-summary-component.ts';
export {
  SpreadsheetImportComponent,
  type SpreadsheetImportResult,
} from './spreadsheet-import-component.ts';
export {
  type ListUploaderField,
  type ListUploaderValidation,
  type UploadErrorRow,
  UploadFields,
  type UploadRow,
  type UploadValues,
} from './upload-fields.ts';
export { XlsListUploaderComponent } from './xls-list-uploader-component.ts';
export {
  XlsListUploaderDialogComponent,
  type XlsListUploaderDialogData,
} from './xls-list-uploader-dialog-component.ts';
