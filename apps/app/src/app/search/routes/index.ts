export { buildGlobalSearchRoutes } from '../build-global-search-routes.ts';
