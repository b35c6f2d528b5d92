import type { Routes } from '@angular/router';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { authGuard } from '#app/session/auth-guard.ts';
import { pageRoute } from '#app/session/page-route.ts';

/** Pages that fill the screen, without the navigation. */
export const TOOLS_FRAMELESS_ROUTES: Routes = [
  pageRoute({
    path: 'kiosk',
    canMatch: [authGuard],
    accessRestrictions: { role: { only: [SorlaRoleType.KIOSK] } },
    loadChildren: () => import('./kiosk/kiosk-routes.ts'),
  }),
];
