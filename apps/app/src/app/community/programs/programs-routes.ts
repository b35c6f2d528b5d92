/*
 * Connects program addresses to their pages and keeps a set of other admin paths working through
 * redirects. Both groups of child routes load on demand. The overlay entry has no restriction of
 * its own, since its children carry theirs. The redirects pass the hash on under the same
 * parameter name.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';

/** The routes of programs outside Home and the super administrators' area. */
export const PROGRAMS_ROUTES: Routes = [
  {
    path: 'program',
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: () => import('./program-overlay-routes.ts'),
  },
  pageRoute({
    path: 'admin/program',
    title: 'All Programs',
    accessRestrictions: { permissions: { only: [Permission.SUPERADMIN] } },
    loadChildren: () => import('./admin-programs-routes.ts'),
  }),
  {
    path: 'admin/sorla~programs/program/:programHash',
    redirectTo: '/home/programs/program/:programHash',
  },
  { path: 'admin/sorla~programs', redirectTo: '/home/programs' },
  {
    path: 'admin/sorla/programs/:programInstanceHash',
    redirectTo: '/home/programs/:programInstanceHash',
  },
];
