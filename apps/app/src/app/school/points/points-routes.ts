import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { PermissionsService, pageRoute } from '#app/session';
import { PointsManagerRoutes, PointsRights } from '#domain/points';
import { Permission } from '#domain/role';
import { ModuleToggleKey } from '#domain/sorla';
import { AppRuntimeService } from '#platform/device';
import { OverlayOutlet } from '#ui/outlet';

function mayOpenPointsManager(): boolean {
  const needed = inject(AppRuntimeService).isNativeApp()
    ? [...PointsRights.REWARDS, Permission.SORLA_ACCOUNT_MANAGE]
    : [Permission.POINTS_VIEW_REPORTS];
  return inject(PermissionsService).hasPermission(needed, false);
}

const WITH_MODULE = { featureFlag: { only: [ModuleToggleKey.TRACKING_ENABLED] } } as const;

export const POINTS_ROUTES: Routes = [
  pageRoute({
    path: PointsManagerRoutes.ROOT,
    title: 'Points',
    icon: 'sl-points-menu',
    accessRestrictions: { ...WITH_MODULE, custom: mayOpenPointsManager },
    loadChildren: () => import('./pm-routes.ts'),
  }),
  pageRoute({
    path: PointsManagerRoutes.ROOT,
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: {
      ...WITH_MODULE,
      permissions: { atLeastOne: PointsRights.ALLOCATE },
    },
    loadComponent: async () =>
      (await import('./manage/points-manager-overlay-component.ts')).PointsManagerOverlayComponent,
  }),
];
