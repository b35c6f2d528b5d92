export { SlFileInputUploadManyComponent } from './sl-file-input-upload-many-component.ts';
export { SlFileInputUploadComponent } from './sl-file-input-upload-component.ts';
