export { SlBoxSelectComponent } from './sl-box-select-component.ts';
export { SlBoxSelectOptionComponent } from './sl-box-select-option-component.ts';
