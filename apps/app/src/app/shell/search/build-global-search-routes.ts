import type { Routes } from '@angular/router';
import { GLOBAL_SEARCH_SCOPES, type GlobalSearchScope } from './global-search-config.ts';
import { searchRoute } from './global-search-routes.ts';

const loadPortal = async () =>
  (await import('./global-search-portal-component.ts')).GlobalSearchPortalComponent;

/**
 * The search routes for the children of the layout: one for each scope whose results come from the
 * page.
 */
export const buildGlobalSearchRoutes = (): Routes =>
  Object.entries(GLOBAL_SEARCH_SCOPES)
    .filter(([, { type }]) => type === 'portal')
    .map(([scope]) => searchRoute(scope as GlobalSearchScope, loadPortal));
