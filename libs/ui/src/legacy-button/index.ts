export { SlButtonComponent } from './sl-button-component.ts';
export { SlButtonIconComponent } from './sl-button-icon-component.ts';
