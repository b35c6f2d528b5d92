export { SlFileExtensionBoxComponent } from './sl-file-extension-box-component.ts';
