import type { Routes } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet';
import { MESSAGING_ROUTES } from './messaging/messaging-routes.ts';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const COMMUNITY_ROUTES: Routes = [
  ...MESSAGING_ROUTES,
  {
    path: 'view',
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: () => import('./content-cards/content-view-routes.ts'),
  },
];
