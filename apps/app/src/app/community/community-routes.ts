import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { ModuleToggleKey } from '#domain/sorla';
import { OverlayOutlet } from '#ui/outlet';
import { PermissionsService, SorlaFacade } from '#app/session';

const hasHome = () =>
  inject(SorlaFacade).getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED) &&
  inject(PermissionsService).hasPermission(Permission.CONTENT_COMMENTS_VIEW);
import { MESSAGING_ROUTES } from './messaging/messaging-routes.ts';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const COMMUNITY_ROUTES: Routes = [
  {
    path: 'home',
    title: 'Home',
    // No guard: links to Home work without the community module too, and the feed then explains.
    data: { icon: 'sl-home-menu', accessRestrictions: { custom: hasHome } },
    loadChildren: () => import('./home/home-routes.ts'),
  },
  ...MESSAGING_ROUTES,
  {
    path: 'view',
    outlet: OverlayOutlet.OVERLAY,
    loadChildren: () => import('./content-cards/content-view-routes.ts'),
  },
];
