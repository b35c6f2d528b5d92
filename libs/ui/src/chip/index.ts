export { SlChipComponent } from './sl-chip-component.ts';
