/*
 * Builds the route tree below Home, where pageRoute gives each tab its title, its visibility and
 * its access rules. The gallery and moderation routes come from their own folders and are placed
 * among the tabs. The feed's component is imported directly and so arrives with this file, while
 * the other tabs defined here load their code when they are opened. An empty path redirects to the
 * feed, with a full match because an empty prefix would match every URL.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { HOME_GALLERY_ROUTES } from '../gallery/gallery-routes.ts';
import { moderationRoute } from '../moderation/moderation-routes.ts';
import { HomeConstants, HomeRoute } from './home-constants.ts';
import { SlHomeFeedComponent } from './sl-home-feed-component.ts';

/**
 * Shared by the tabs that need the community module; the programs tab spreads it and adds a
 * permission. The feed goes without it, since its page shows a message of its own when the module
 * is off.
 */
const withCommunity = { featureFlag: { only: [ModuleToggleKey.COMMUNITY_ENABLED] } };

/** The tabs of Home, in their order. */
export default [
  {
    path: '',
    children: [
      pageRoute({
        path: HomeRoute.FEED,
        title: HomeConstants.FEED,
        navigationVisibility: true,
        accessRestrictions: {},
        data: { searchScope: 'content' },
        component: SlHomeFeedComponent,
      }),
      pageRoute({
        path: HomeRoute.CHALLENGES,
        title: HomeConstants.CHALLENGES,
        navigationVisibility: true,
        accessRestrictions: withCommunity,
        enableAutoRedirect: true,
        // The router unwraps a default export, so the component has to stay the default export of
        // its file.
        loadComponent: () => import('./sl-home-challenges-component.ts'),
      }),
      pageRoute({
        path: HomeRoute.POLLS,
        title: HomeConstants.POLLS,
        navigationVisibility: true,
        accessRestrictions: withCommunity,
        enableAutoRedirect: true,
        loadComponent: () => import('./sl-home-polls-component.ts'),
      }),
      pageRoute({
        path: HomeRoute.MY_CONTENT,
        title: HomeConstants.MY_CONTENT,
        navigationVisibility: true,
        accessRestrictions: withCommunity,
        enableAutoRedirect: true,
        // This component is a named export, so it has to be picked from the module by hand.
        loadComponent: async () =>
          (await import('./sl-home-content-component.ts')).SlHomeContentComponent,
      }),
      pageRoute({
        path: HomeRoute.FILES,
        title: HomeConstants.FILES,
        navigationVisibility: true,
        accessRestrictions: withCommunity,
        enableAutoRedirect: true,
        loadComponent: () => import('./sl-home-files-component.ts'),
      }),
      ...HOME_GALLERY_ROUTES,
      pageRoute({
        path: HomeRoute.PROGRAMS,
        title: HomeConstants.PROGRAMS,
        navigationVisibility: true,
        accessRestrictions: {
          ...withCommunity,
          permissions: { only: [Permission.SORLA_PROGRAMS_MANAGE] },
        },
        loadChildren: () => import('../programs/sorla-programs-routes.ts'),
      }),
      moderationRoute(),
      { path: '', pathMatch: 'full', redirectTo: HomeRoute.FEED },
    ],
  },
] satisfies Routes;
