import type { Routes } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet';
import { CONTENT_SEARCH_ROUTE } from './content-search/content-search-routes.ts';
import { MESSAGING_ROUTES } from './messaging/messaging-routes.ts';
import { MODERATION_ROUTES } from './moderation/moderation-routes.ts';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const COMMUNITY_ROUTES: Routes = [
  ...MESSAGING_ROUTES,
  ...MODERATION_ROUTES,
  CONTENT_SEARCH_ROUTE,
  {
    path: 'view',
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: () => import('./content-cards/content-view-routes.ts'),
  },
];
