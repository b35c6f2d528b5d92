export { SlBodyInputComponent } from './sl-body-input-component.ts';
