import type { Routes } from '@angular/router';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { CrisisResourcesRoute, ViewIdRoute } from '#domain/student-id/view-id-route.ts';
import { StudentIdRights } from '#domain/student-id/student-id-rights.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';

/** The roles that find their ID in the navigation. */
export const ID_HOLDER_ROLES = [SorlaRoleType.STUDENT, SorlaRoleType.STUDENT_LEADER];

/** Both sides of the card load together, so that it can be turned over without a connection. */
export const loadViewIdRoutes = () => import('./view-id-routes.ts');

const withModule = { featureFlag: { only: [ModuleToggleKey.STUDENT_ID_ENABLED] } };

export const STUDENT_ID_ROUTES: Routes = [
  pageRoute({
    path: 'id',
    title: 'ID',
    icon: 'sl-id-menu',
    accessRestrictions: {
      ...withModule,
      permissions: { atLeastOne: StudentIdRights.LIST },
    },
    loadChildren: () => import('./id-module-routes.ts'),
  }),
  pageRoute({
    path: ViewIdRoute.ROOT,
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: withModule,
    loadChildren: async () => (await loadViewIdRoutes()).VIEW_ID_ROUTES,
  }),
  // Students also open the crisis resources from the navigation, so this route doesn't need the ID
  // module.
  {
    path: CrisisResourcesRoute.ROOT,
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: async () => (await loadViewIdRoutes()).CRISIS_RESOURCES_ROUTES,
  },
  // Exists only for the entry in the navigation. The first route with this path matches before it,
  // and every role may open that one.
  pageRoute({
    path: ViewIdRoute.ROOT,
    outlet: OverlayOutlet.OVERLAY,
    title: 'View ID',
    icon: 'sl-id-menu',
    data: { description: 'View your ID' },
    accessRestrictions: { ...withModule, role: { only: ID_HOLDER_ROLES } },
    children: [],
  }),
];
