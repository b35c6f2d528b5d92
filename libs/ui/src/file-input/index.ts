export { FileInputAccept, SlFileInputComponent } from './sl-file-input-component.ts';
