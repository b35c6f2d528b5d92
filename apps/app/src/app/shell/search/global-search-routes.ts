import type { Route } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { GLOBAL_SEARCH_SCOPES, type GlobalSearchScope } from './global-search-config.ts';

/** Builds the route on which a scope shows its results. */
export const searchRoute = (
  scope: GlobalSearchScope,
  loadComponent: NonNullable<Route['loadComponent']>,
): Route => ({
  path: scope,
  outlet: OverlayOutlet.SEARCH,
  data: GLOBAL_SEARCH_SCOPES[scope],
  loadComponent,
});
