export { ParentGroupPickerComponent } from '../cards/parent-group-picker-component.ts';
