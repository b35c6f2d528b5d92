export { SlSpinnerComponent } from './sl-spinner-component.ts';
