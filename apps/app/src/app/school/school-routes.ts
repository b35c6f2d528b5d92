import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { ModuleToggleKey } from '#domain/sorla';
import { accessRestrictionsGuard } from '#app/session';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const SCHOOL_ROUTES: Routes = [
  {
    path: 'hall-pass',
    title: 'Hall Pass',
    data: {
      icon: 'sl-hallpass-menu',
      accessRestrictions: {
        featureFlag: { only: [ModuleToggleKey.HALLPASS_ENABLED] },
        permissions: { atLeastOne: [Permission.HALL_PASS_MANAGE] },
      },
    },
    canActivate: [accessRestrictionsGuard],
    loadChildren: () => import('./hall-pass/hpm-routes.ts'),
  },
];
