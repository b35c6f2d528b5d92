/*
 * Builds the routes of the administration area from lazily loaded pages and overlays. Pages go
 * through `pageRoute`, which also takes their title, icon and access restrictions, while the plain
 * entries fill the overlay outlet. The caller passes in a loader for the profile tabs, so this
 * area can show them without importing them itself.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { SORLA_MANAGER_ROUTE } from './sorla-manager/sorla-manager-routes.ts';
import { SORLA_PROFILE_ROUTES } from './sorla-profile/sorla-profile-routes.ts';
import { SUPER_ADMIN_ACCESS } from './super-admin/super-admin-access.ts';
import { SuperAdminRoute } from './super-admin/super-admin-route.ts';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const buildAdminRoutes = (loadProfileTabs: () => Promise<Routes>): Routes => [
  pageRoute({
    path: 'people',
    title: 'People',
    icon: 'sl-people-menu',
    accessRestrictions: {
      permissions: {
        atLeastOne: [
          Permission.SORLA_PEOPLE_MANAGE,
          Permission.SORLA_ACCOUNT_MANAGE,
          Permission.USER_LIST_VIEW,
        ],
      },
    },
    // The tabs are passed as a loader, not as routes, so their code is fetched when somebody first
    // opens this module. Both downloads run in parallel, and the children exist once both have
    // arrived.
    loadChildren: async () => {
      const [{ buildPeopleRoutes }, profileTabs] = await Promise.all([
        import('./people/people-routes.ts'),
        loadProfileTabs(),
      ]);
      return buildPeopleRoutes(profileTabs);
    },
  }),
  {
    path: 'people',
    outlet: OverlayOutlet.OVERLAY,
    // This shares its path with the page above but not its outlet, so an overlay can open while
    // the page stays in the primary outlet.
    loadChildren: () => import('./people/people-admin-overlay-routes.ts'),
  },
  SORLA_MANAGER_ROUTE,
  ...SORLA_PROFILE_ROUTES,
  pageRoute({
    path: SuperAdminRoute.ROOT,
    title: 'Super Admin',
    icon: 'sl-super-admin-menu',
    accessRestrictions: SUPER_ADMIN_ACCESS,
    loadChildren: () => import('./super-admin/super-admin-routes.ts'),
  }),
  {
    path: 'banner',
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: () => import('./super-admin/banners/banner-overlay-routes.ts'),
  },
  {
    path: 'poll-style',
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: () => import('./super-admin/poll-backgrounds/poll-style-overlay-routes.ts'),
  },
  pageRoute({
    path: 'test/overlay',
    title: 'Overlay structure',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: SUPER_ADMIN_ACCESS,
    // This page has no icon, so it stays out of the navigation.
    loadComponent: () => import('./super-admin/dev/test-overlay-component.ts'),
  }),
];
