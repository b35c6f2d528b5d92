export { SlSortHeaderComponent, type Sort } from './sl-sort-header-component.ts';
export { type SortValue, sortRows } from './sort-rows.ts';
