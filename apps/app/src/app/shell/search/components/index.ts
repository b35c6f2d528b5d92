export { GlobalSearchComponent } from '../global-search-component.ts';
