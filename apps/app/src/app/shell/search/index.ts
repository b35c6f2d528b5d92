export { GlobalSearchService } from './global-search-service.ts';
