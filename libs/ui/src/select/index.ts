export { FormSelectComponent } from './form-select-component.ts';
export type { FormSelectOption } from './form-select-option.ts';
export { FormSelectOptionComponent } from './form-select-option-component.ts';
export {
  FormSheetSelectComponent,
  type FormSheetSelectData,
  type FormSheetSelectResult,
} from './form-sheet-select-component.ts';
export { OptionListComponent } from './option-list-component.ts';
export { SelectElementComponent } from './select-element-component.ts';
export { SelectFieldComponent } from './select-field-component.ts';
export { SelectFloatingLabelBase } from './select-floating-label-base.ts';
export { onEvent } from './on-event.ts';
export { toggleOption } from './toggle-option.ts';
export { optionFilter } from './option-filter.ts';
