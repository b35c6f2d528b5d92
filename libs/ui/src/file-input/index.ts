export { FileInputAccept, FileInputDisplayType } from './file-input-options.ts';
export { SlFileInputComponent } from './sl-file-input-component.ts';
export { SlFormFileComponent } from './sl-form-file-component.ts';
