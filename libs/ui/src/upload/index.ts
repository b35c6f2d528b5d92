export { SlFileInputUploadManyComponent } from './sl-file-input-upload-many-component.ts';
