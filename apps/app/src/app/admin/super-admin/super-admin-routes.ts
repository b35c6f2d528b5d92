/*
 * Defines the pages of the super administrators' area below one empty parent path. The pages load
 * their code when they are first visited, and an address without a page leads to the programs.
 */
import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session/page-route.ts';
import { moderationRoute } from '../../community/moderation/moderation-routes.ts';
import { DEV_PAGES } from './dev/dev-pages.ts';
import { SUPER_ADMIN_ACCESS } from './super-admin-access.ts';
import { SuperAdminRoute } from './super-admin-route.ts';

/**
 * Spread into the page entries below, so that they share one access rule. A page added without it
 * would lack that restriction.
 */
const section = { accessRestrictions: SUPER_ADMIN_ACCESS, navigationVisibility: true };

export default [
  {
    path: '',
    children: [
      pageRoute({
        ...section,
        path: SuperAdminRoute.PROGRAMS,
        title: 'Programs',
        // The module's default export holds the routes, and the router unwraps it.
        loadChildren: () => import('../../community/programs/super-admin-programs-routes.ts'),
      }),
      pageRoute({
        ...section,
        path: SuperAdminRoute.BANNERS,
        title: 'Banners',
        // This is a named export, so it has to be picked out of the loaded module.
        loadComponent: async () =>
          (await import('./banners/sl-sa-banner-list-component.ts')).SlSaBannerListComponent,
      }),
      pageRoute({
        ...section,
        path: SuperAdminRoute.POLL_BACKGROUNDS,
        title: 'Poll Backgrounds',
        loadComponent: async () =>
          (await import('./poll-backgrounds/super-admin-poll-backgrounds-component.ts'))
            .SuperAdminPollBackgroundsComponent,
      }),
      pageRoute({
        ...section,
        path: SuperAdminRoute.PEOPLE,
        title: 'People',
        loadComponent: async () =>
          (await import('./people/super-admin-people-component.ts')).SuperAdminPeopleComponent,
      }),
      moderationRoute({ globalContent: true }),
      pageRoute({
        ...section,
        path: SuperAdminRoute.DEV_AREA,
        title: 'Dev area',
        // The dev pages get the access rule themselves, but not the navigation flag. The redirect
        // to 'misc' needs a dev page with that path.
        loadComponent: async () => (await import('./dev/sl-sa-dev-component.ts')).SlSaDevComponent,
        children: [
          ...DEV_PAGES.map(page => pageRoute({ ...page, accessRestrictions: SUPER_ADMIN_ACCESS })),
          { path: '', pathMatch: 'full', redirectTo: 'misc' },
        ],
      }),
      { path: '', pathMatch: 'full', redirectTo: SuperAdminRoute.PROGRAMS },
    ],
  },
] satisfies Routes;
