export { GlobalSearchConfig } from './global-search-config.ts';
export { GlobalSearchService } from './global-search-service.ts';
