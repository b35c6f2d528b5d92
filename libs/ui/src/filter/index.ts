export { checkChipVisibility, checkForFieldCallback } from './check-chip-visibility.ts';
export {
  type DynamicFilterField,
  type FilterField,
  FilterFieldType,
  type FilterValues,
  type FiltersFormData,
} from './filter-field.ts';
export { FilterFieldsComponent } from './filter-fields-component.ts';
export { getLabelsFromOptions, joinLabels } from './filter-labels.ts';
export { toPeople } from './filter-people.ts';
export { FiltersFormMessages } from './filters-form-messages.ts';
export { FiltersFormComponent } from './filters-form-component.ts';
