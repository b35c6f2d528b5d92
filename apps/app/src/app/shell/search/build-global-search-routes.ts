import type { Routes } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet';
import { GLOBAL_SEARCH_SCOPES } from './global-search-config.ts';

/** A route for each scope, for the children of the layout. */
export const buildGlobalSearchRoutes = (scopes = GLOBAL_SEARCH_SCOPES): Routes =>
  Object.entries(scopes).map(([path, data]) => ({
    path,
    outlet: OverlayOutlet.SEARCH,
    data,
    loadComponent: async () =>
      (await import('./global-search-portal-component.ts')).GlobalSearchPortalComponent,
  }));
