import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { OverlayOutlet } from '#ui/outlet';
import { NavigationAccessChecker, PermissionsService, pageRoute } from '#app/session';
import { BELL_SCHEDULE_ROUTE } from '../school/schedules/bell-schedule-routes.ts';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const ADMIN_ROUTES: Routes = [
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
    loadChildren: () => import('./people/people-routes.ts'),
  }),
  {
    path: 'people',
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: () => import('./people/people-admin-overlay-routes.ts'),
  },
  pageRoute({
    path: 'sorla-manager',
    title: 'Settings',
    icon: 'sl-sorla-menu',
    accessRestrictions: {
      custom: () =>
        inject(PermissionsService).hasPermission(Permission.SORLA_ACCOUNT_MANAGE) ||
        inject(NavigationAccessChecker).canAccess(BELL_SCHEDULE_ROUTE.data),
    },
    loadChildren: () => import('./sorla-manager/sorla-manager-routes.ts'),
  }),
];
