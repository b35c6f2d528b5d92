import { inject } from '@angular/core';
import { type CanActivateFn, type Route, Router, type Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { SorlaManagerRoutes } from '#domain/sorla/sorla-manager-routes.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { SCHEDULED_REPORTS_ROUTE } from '../scheduled-reports/scheduled-reports-routes.ts';
import { BELL_SCHEDULE_ROUTE } from '../../school/schedules/bell-schedule-routes.ts';

const { ROOT, DISTRICTS, REPORTS, SETTINGS } = SorlaManagerRoutes;

const holdersOf = (permission: Permission) => ({ permissions: { atLeastOne: [permission] } });

/**
 * In the phone application, the first page for owners is the settings, not the first one that they
 * may open.
 */
const sorlaDashboardGuard: CanActivateFn = () => {
  const { actor } = inject(PermissionsService);
  const isOwner =
    actor.has(Permission.SORLA_ACCOUNT_MANAGE) && !actor.has(Permission.VIEW_SORLA_DASHBOARD);
  if (!isOwner || !inject(AppRuntimeService).isNativeApp()) return true;
  return inject(Router).createUrlTree([ROOT, SETTINGS]);
};

const dashboard = pageRoute({
  path: '',
  pathMatch: 'full',
  title: 'Dashboard',
  navigationVisibility: true,
  enableAutoRedirect: true,
  accessRestrictions: holdersOf(Permission.VIEW_SORLA_DASHBOARD),
  loadComponent: async () =>
    (await import('./dashboard/sorla-dashboard-component.ts')).SorlaDashboardComponent,
});

/**
 * Users who may not open the dashboard are redirected to the first page here that they may open.
 */
const PAGES: Routes = [
  { ...dashboard, canActivate: [sorlaDashboardGuard, ...dashboard.canActivate!] },
  pageRoute({
    path: DISTRICTS,
    title: 'Districts',
    navigationVisibility: true,
    accessRestrictions: holdersOf(Permission.SUPERADMIN),
    loadComponent: async () =>
      (await import('./districts/sm-districts-table-component.ts')).SmDistrictsTableComponent,
  }),
  pageRoute({
    path: REPORTS,
    title: 'Reports',
    navigationVisibility: true,
    accessRestrictions: holdersOf(Permission.SORLA_ACCOUNT_MANAGE),
    loadComponent: async () =>
      (await import('./reports/sm-reports-component.ts')).SmReportsComponent,
  }),
  SCHEDULED_REPORTS_ROUTE,
  BELL_SCHEDULE_ROUTE,
  pageRoute({
    path: SETTINGS,
    title: 'Settings',
    navigationVisibility: true,
    accessRestrictions: holdersOf(Permission.SORLA_ACCOUNT_MANAGE),
    loadComponent: async () =>
      (await import('./settings/sorla-manager-settings-component.ts'))
        .SorlaManagerSettingsComponent,
  }),
];

/** The console appears in the navigation if the user may open one of its pages. */
export const SORLA_MANAGER_ROUTE: Route = pageRoute({
  path: ROOT,
  title: 'Settings',
  icon: 'sl-sorla-menu',
  accessRestrictions: {
    custom: () => PAGES.some(({ data }) => inject(NavigationAccessChecker).canAccess(data)),
  },
  children: PAGES,
});
