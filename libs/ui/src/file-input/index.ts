export { FileInputAccept, FileInputDisplayType } from './file-input-options.ts';
export { SlFileInputComponent } from './sl-file-input-component.ts';
