export {
  FormGroupedSelectComponent,
  type GroupedSelectValue,
} from './form-grouped-select-component.ts';
export { FormSheetGroupedSelectComponent } from './form-sheet-grouped-select-component.ts';
export type { GroupedSelectCategory, GroupedSelectOption } from './grouped-select-option.ts';
