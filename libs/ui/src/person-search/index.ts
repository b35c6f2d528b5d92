export { FiltersFormPersonSearchComponent } from './filters-form-person-search-component.ts';
export { SlMultiPersonSearchComponent } from './sl-multi-person-search-component.ts';
export { namePeople, toUnnamedPerson } from './people-search.ts';
