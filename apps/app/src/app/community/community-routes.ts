import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import type { AccessRestrictions } from '#app/session/access-restrictions.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { CHALLENGES_ROUTES } from './challenges/challenges-routes.ts';
import { CONTENT_SEARCH_ROUTE } from './content-search/content-search-routes.ts';
import { FILES_ROUTES } from './files/files-routes.ts';
import { GALLERY_ROUTES } from './gallery/gallery-routes.ts';
import { EVENT_PEOPLE_PATH } from './events/manage/event-overlays.ts';
import { hasFeed } from './home/has-feed.ts';
import { MESSAGING_ROUTES } from './messaging/messaging-routes.ts';
import { MODERATION_ROUTES } from './moderation/moderation-routes.ts';
import { PROGRAMS_ROUTES } from './programs/programs-routes.ts';

const loadHome = () => import('./home/home-routes.ts');

/**
 * Super administrators write for the programs of all Sorlas, so the current Sorla's settings don't
 * matter for them.
 */
const CONTENT_ACCESS: AccessRestrictions = {
  custom: () =>
    inject(SorlaFacade).getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED) ||
    inject(PermissionsService).hasPermission(Permission.SUPERADMIN),
};

const GROUPS_ACCESS: AccessRestrictions = {
  featureFlag: { only: [ModuleToggleKey.COMMUNITY_ENABLED] },
  settings: { only: ['FEATURE_ENABLE_GROUPS'] },
  permissions: { only: [Permission.CONTENT_GROUP_ENABLED] },
};

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const COMMUNITY_ROUTES: Routes = [
  pageRoute({
    path: 'home',
    title: 'Home',
    icon: 'sl-home-menu',
    canMatch: [hasFeed],
    accessRestrictions: { custom: hasFeed },
    loadChildren: loadHome,
  }),
  pageRoute({
    path: 'groups',
    title: 'Groups',
    icon: 'sl-group-menu',
    accessRestrictions: GROUPS_ACCESS,
    loadChildren: () => import('./groups/groups-routes.ts'),
  }),
  pageRoute({
    path: 'groups',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: GROUPS_ACCESS,
    loadChildren: () => import('./groups/group-overlay-routes.ts'),
  }),
  // Links to Home also work if the community module is off. The page then says so.
  { path: 'home', title: 'Home', loadChildren: loadHome },
  pageRoute({
    path: 'events',
    title: 'Events',
    icon: 'sl-events-menu',
    accessRestrictions: { custom: hasFeed },
    loadChildren: () => import('./events/events-page-routes.ts'),
  }),
  ...MESSAGING_ROUTES,
  ...MODERATION_ROUTES,
  ...PROGRAMS_ROUTES,
  CONTENT_SEARCH_ROUTE,
  ...CHALLENGES_ROUTES,
  ...FILES_ROUTES,
  ...GALLERY_ROUTES,
  pageRoute({
    path: 'admin/challenge~polls/challenges',
    title: 'Challenges',
    accessRestrictions: CONTENT_ACCESS,
    loadComponent: () => import('./home/sl-home-challenges-component.ts'),
  }),
  pageRoute({
    path: 'content',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: CONTENT_ACCESS,
    loadComponent: () => import('./composer/content-composer-overlay-component.ts'),
    loadChildren: () => import('./composer/composer-routes.ts'),
  }),
  pageRoute({
    path: `view/${EVENT_PEOPLE_PATH}`,
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: CONTENT_ACCESS,
    loadChildren: () => import('./events/manage/event-manage-routes.ts'),
  }),
  pageRoute({
    path: 'view',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: CONTENT_ACCESS,
    loadChildren: () => import('./content-cards/content-view-routes.ts'),
  }),
];
