export { SlIconComponent } from './sl-icon-component.ts';
export { SleIconComponent } from './sle-icon-component.ts';
