export { FileListStyle } from '../list/file-list-style.ts';
export { SlFileListContainerComponent } from '../list/sl-file-list-container-component.ts';
export type { FileUploadOption } from '../upload/bulk-upload.ts';
export { SlFileUploadOverlayComponent } from '../upload/sl-file-upload-overlay-component.ts';
