import type { Type } from '@angular/core';
import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session/page-route.ts';
import { Permission } from '#domain/role/permission.ts';
import { HpmDashboardComponent } from './dashboard/hpm-dashboard-component.ts';
import { HallpassManagerMessages as Titles } from './hall-pass-messages.ts';
import { injectMayViewReports } from './hpm-access.ts';
import { HpmRoutes } from './hpm-route-names.ts';

const adminPage = (path: string, title: string, loadComponent: () => Promise<Type<unknown>>) =>
  pageRoute({
    path,
    title,
    loadComponent,
    navigationVisibility: true,
    accessRestrictions: { permissions: { atLeastOne: [Permission.HALL_PASS_TYPE_MANAGE] } },
  });

export default [
  {
    path: '',
    children: [
      pageRoute({
        path: HpmRoutes.DASHBOARD,
        title: Titles.DASHBOARD,
        navigationVisibility: true,
        enableAutoRedirect: true,
        accessRestrictions: { permissions: { atLeastOne: [Permission.HALL_PASS_MANAGE] } },
        component: HpmDashboardComponent,
      }),
      pageRoute({
        path: HpmRoutes.REPORTS,
        title: Titles.REPORTS,
        navigationVisibility: true,
        accessRestrictions: { custom: () => injectMayViewReports()() },
        loadChildren: () => import('./reports/hpm-reports-routes.ts'),
      }),
      adminPage(
        HpmRoutes.TYPES,
        Titles.TYPES,
        async () => (await import('./types/hpm-types-component.ts')).HpmTypesComponent,
      ),
      adminPage(
        HpmRoutes.RESTRICTIONS,
        Titles.RESTRICTIONS,
        async () =>
          (await import('./restrictions/hpm-restrictions-component.ts')).HpmRestrictionsComponent,
      ),
      adminPage(
        HpmRoutes.SETTINGS,
        Titles.SETTINGS,
        async () => (await import('./settings/hpm-settings-component.ts')).HpmSettingsComponent,
      ),
      { path: '', pathMatch: 'full', redirectTo: HpmRoutes.DASHBOARD },
    ],
  },
] satisfies Routes;
