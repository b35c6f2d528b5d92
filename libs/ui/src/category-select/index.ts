export { SlCategoryHorizontalSelectComponent } from './sl-category-horizontal-select-component.ts';
