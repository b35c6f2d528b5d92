export { SlSortHeaderComponent, type Sort } from './sl-sort-header-component.ts';
