import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { POINTS_ROUTES } from './points/points-routes.ts';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const SCHOOL_ROUTES: Routes = [
  pageRoute({
    path: 'hall-pass',
    title: 'Hall Pass',
    icon: 'sl-hallpass-menu',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.HALLPASS_ENABLED] },
      permissions: { atLeastOne: [Permission.HALL_PASS_MANAGE, Permission.HALL_PASS_VIEW_REPORTS] },
    },
    loadChildren: () => import('./hall-pass/hpm-routes.ts'),
  }),
  pageRoute({
    path: 'behaviors',
    title: 'Behaviors',
    icon: 'sl-behavior-menu',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.TRACKING_ENABLED] },
      permissions: {
        atLeastOne: [
          Permission.PBIS_TYPE_MANAGE,
          Permission.PBIS_VIEW_REPORTS,
          Permission.SORLA_ACCOUNT_MANAGE,
        ],
      },
    },
    loadChildren: () => import('./behaviors/bm-routes.ts'),
  }),
  { path: 'pbis', redirectTo: 'behaviors' },
  pageRoute({
    path: 'checkin',
    title: 'Check in',
    icon: 'sl-checkin-menu',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.CHECKIN_ENABLED] },
      permissions: {
        atLeastOne: [
          Permission.CHECKIN_TYPE_MANAGE,
          Permission.CHECKIN_VIEW_REPORTS,
          Permission.SORLA_ACCOUNT_MANAGE,
        ],
      },
    },
    loadChildren: () => import('./checkin/checkin-routes.ts'),
  }),
  pageRoute({
    path: 'flextime',
    title: 'FlexTime',
    icon: 'sl-flextime-menu',
    accessRestrictions: {
      featureFlag: { only: [ModuleToggleKey.FLEX_TIME_ENABLED] },
      permissions: {
        atLeastOne: [
          Permission.FLEX_TIME_MANAGE,
          Permission.FLEX_TIME_VIEW_REPORTS,
          Permission.FLEXTIME_MANAGE_OWN_ACTIVITY,
          Permission.SORLA_ACCOUNT_MANAGE,
        ],
      },
    },
    loadChildren: () => import('./flex-time/ftm-routes.ts'),
  }),
  ...POINTS_ROUTES,
];
