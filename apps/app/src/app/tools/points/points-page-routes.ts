/*
 * Builds the child routes for points, with a redirect from the empty path to the given start page.
 * Each component is imported only when its route is loaded, which keeps it out of the initial
 * bundle. `ToolsPointsComponent` reads these routes to offer the pages: the titles become the
 * labels, and the redirect is left out because it has none.
 */
import type { Routes } from '@angular/router';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import { pageRoute } from '#app/session/page-route.ts';

const { LEADERBOARD, REWARDS, YOUR_POINTS } = ToolsRoutes;

/**
 * The pages about points, in "My Tools" and in a profile. The first one is `start`, if the user may
 * open it.
 */
export const buildPointsPages = (start: typeof LEADERBOARD | typeof YOUR_POINTS): Routes => [
  pageRoute({
    path: YOUR_POINTS,
    title: 'My Points',
    accessRestrictions: {},
    loadComponent: async () =>
      (await import('./tools-your-points-component.ts')).ToolsYourPointsComponent,
  }),
  pageRoute({
    path: LEADERBOARD,
    title: 'Leaderboard',
    enableAutoRedirect: true,
    accessRestrictions: { settings: { only: ['FEATURE_TRACKING_PUBLIC_LEADERBOARD'] } },
    loadComponent: async () =>
      (await import('./tools-leaderboard-component.ts')).ToolsLeaderboardComponent,
  }),
  pageRoute({
    path: REWARDS,
    title: 'Rewards',
    enableAutoRedirect: true,
    accessRestrictions: { settings: { only: ['PM_REWARDS_STORE'] } },
    loadComponent: async () => (await import('./tools-rewards-component.ts')).ToolsRewardsComponent,
  }),
  { path: '', pathMatch: 'full', redirectTo: start },
];
