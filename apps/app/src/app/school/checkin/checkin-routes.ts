/*
 * Defines the child routes of the check-in manager: the dashboard at the empty path, then reports,
 * reasons and settings. Each goes through the page helper, which supplies path, title, description
 * and required permissions, and then through pageRoute. The dashboard is imported directly and so
 * loads together with these routes, while the other pages are fetched when they are first opened.
 */
import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session/page-route.ts';
import { CheckinRights } from '#domain/checkin/checkin-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import { CheckinManagerMessages as Titles } from './checkin-messages.ts';
import { CheckinManagerRoutes } from './checkin-route-names.ts';
import { CheckinManagerDashboardComponent } from './dashboard/checkin-manager-dashboard-component.ts';

/**
 * Unpacks a pair from the messages and gathers the remaining arguments into the permissions, of
 * which one is enough. For reports this gives the title "Reports", its description and a list with
 * one permission.
 */
const page = (
  path: string,
  [title, description]: readonly [string, string],
  ...atLeastOne: Permission[]
) => ({
  path,
  title,
  data: { description },
  navigationVisibility: true,
  accessRestrictions: { permissions: { atLeastOne } },
});

/**
 * The empty path of the dashboard needs the full match, because an empty prefix matches every URL
 * and would catch the other pages too.
 */
export default [
  {
    path: '',
    children: [
      pageRoute({
        ...page('', Titles.DASHBOARD, ...CheckinRights.SEE_COUNTS),
        pathMatch: 'full',
        enableAutoRedirect: true,
        component: CheckinManagerDashboardComponent,
      }),
      pageRoute({
        ...page(CheckinManagerRoutes.REPORTS, Titles.REPORTS, Permission.CHECKIN_VIEW_REPORTS),
        // The router unwraps a default export by itself, so the import can be returned as it is.
        loadChildren: () => import('./reports/checkin-reports-routes.ts'),
      }),
      pageRoute({
        ...page(CheckinManagerRoutes.REASONS, Titles.REASONS, Permission.CHECKIN_TYPE_MANAGE),
        // This component is a named export, so it has to be picked from the loaded module.
        loadComponent: async () =>
          (await import('./reasons/checkin-manager-reasons-component.ts'))
            .CheckinManagerReasonsComponent,
      }),
      pageRoute({
        ...page(CheckinManagerRoutes.SETTINGS, Titles.SETTINGS, Permission.SORLA_ACCOUNT_MANAGE),
        // Picked by name, like the component for reasons.
        loadComponent: async () =>
          (await import('./settings/checkin-manager-settings-component.ts'))
            .CheckinManagerSettingsComponent,
      }),
    ],
  },
] satisfies Routes;
