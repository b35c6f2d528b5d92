import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { PermissionsService, pageRoute } from '#app/session';
import { PointsManagerRoutes, PointsRights } from '#domain/points';
import { Permission } from '#domain/role';
import { AppRuntimeService } from '#platform/device';
import { OverlayOutlet } from '#ui/outlet';

function mayOpenPointsManager(): boolean {
  const needed = inject(AppRuntimeService).isNativeApp()
    ? [...PointsRights.REWARDS, Permission.SORLA_ACCOUNT_MANAGE]
    : [Permission.POINTS_VIEW_REPORTS];
  return inject(PermissionsService).hasPermission(needed, false);
}

export const POINTS_ROUTES: Routes = [
  pageRoute({
    path: PointsManagerRoutes.ROOT,
    title: 'Points',
    icon: 'sl-points-menu',
    accessRestrictions: { custom: mayOpenPointsManager },
    loadChildren: () => import('./pm-routes.ts'),
  }),
  pageRoute({
    path: PointsManagerRoutes.ROOT,
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: { permissions: { atLeastOne: PointsRights.ALLOCATE } },
    loadComponent: async () =>
      (await import('./manage/points-manager-overlay-component.ts')).PointsManagerOverlayComponent,
  }),
];
