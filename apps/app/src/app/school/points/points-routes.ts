import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { PointsManagerRoutes } from '#domain/points/points-manager-routes.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';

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
