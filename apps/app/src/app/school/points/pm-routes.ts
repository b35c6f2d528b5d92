import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session/page-route.ts';
import { PointsManagerRoutes } from '#domain/points/points-manager-routes.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import { PmMessages } from './points-messages.ts';

const PAGES = [
  {
    path: PointsManagerRoutes.TEAMS,
    title: PmMessages.PAGE_TITLE_TEAMS,
    atLeastOne: [Permission.POINTS_MANAGE],
    loadComponent: async () => (await import('./teams/pm-teams-component.ts')).PmTeamsComponent,
  },
  {
    path: PointsManagerRoutes.REPORTS,
    title: PmMessages.PAGE_TITLE_REPORTS,
    atLeastOne: [Permission.POINTS_VIEW_REPORTS],
    loadChildren: () => import('./reports/pm-reports-routes.ts'),
  },
  {
    path: PointsManagerRoutes.REWARDS,
    title: PmMessages.PAGE_TITLE_REWARDS,
    atLeastOne: PointsRights.REWARDS,
    loadComponent: async () =>
      (await import('./rewards/pm-rewards-component.ts')).PmRewardsComponent,
  },
  {
    path: PointsManagerRoutes.SETTINGS,
    title: PmMessages.PAGE_TITLE_SETTINGS,
    atLeastOne: [Permission.SORLA_ACCOUNT_MANAGE],
    loadComponent: async () =>
      (await import('./settings/pm-settings-component.ts')).PmSettingsComponent,
  },
];

export default [
  {
    path: '',
    children: [
      ...PAGES.map(({ atLeastOne, ...page }) =>
        pageRoute({
          ...page,
          navigationVisibility: true,
          enableAutoRedirect: page.path === PointsManagerRoutes.TEAMS,
          accessRestrictions: { permissions: { atLeastOne } },
        }),
      ),
      { path: '', pathMatch: 'full', redirectTo: PointsManagerRoutes.TEAMS },
    ],
  },
] satisfies Routes;
