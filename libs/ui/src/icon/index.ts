export { iconSet } from './icon-set.ts';
export { SlIconComponent } from './sl-icon-component.ts';
export { SleIconComponent } from './sle-icon-component.ts';
