export { GlobalSearchComponent } from './global-search-component.ts';
export { GlobalSearchService } from './global-search-service.ts';
