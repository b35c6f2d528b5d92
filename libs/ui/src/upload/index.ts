export { type Upload, createUpload } from './create-upload.ts';
export { FileUploadStatus } from './file-upload-status.ts';
export { SlFileInputUploadManyComponent } from './sl-file-input-upload-many-component.ts';
export { SlFileInputUploadComponent } from './sl-file-input-upload-component.ts';
export { SlFileUploadComponent } from './sl-file-upload-component.ts';
