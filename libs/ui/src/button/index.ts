export { SlBtnComponent, type SlBtnVariant } from './sl-btn-component.ts';
