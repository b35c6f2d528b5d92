import type { Routes } from '@angular/router';
import { SorlaRoleType } from '#domain/role';
import { accessRestrictionsGuard, authGuard } from '#app/session';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const TOOLS_ROUTES: Routes = [];

/** Pages that fill the screen, without the frame. */
export const TOOLS_FRAMELESS_ROUTES: Routes = [
  {
    path: 'kiosk',
    canMatch: [authGuard],
    canActivate: [accessRestrictionsGuard],
    data: { accessRestrictions: { role: { only: [SorlaRoleType.KIOSK] } } },
    loadChildren: () => import('./kiosk/kiosk-routes.ts'),
  },
];
