/*
 * Defines the content search's route, loading its results component on demand.
 */
import { searchRoute } from '../../shell/search/global-search-routes.ts';

export const CONTENT_SEARCH_ROUTE = searchRoute(
  'content',
  () => import('./content-search-results-component.ts'),
);
