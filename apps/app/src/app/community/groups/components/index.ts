export { DefaultParentGroupPickerComponent } from '../cards/default-parent-group-picker-component.ts';
