/*
 * Builds a lazy route table whose page entries are children of one parent without a component. A
 * local helper shapes what the entries share from a path, a title pair and permissions, and each
 * entry adds its own dynamic import, which keeps the page's code out of this module.
 */
import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session/page-route.ts';
import { Permission } from '#domain/role/permission.ts';
import { FtmMessages as Titles } from './ftm-messages.ts';
import { FlexTimeManagerRoutes as Path } from './ftm-route-names.ts';

const {
  FLEX_TIME_MANAGE,
  FLEX_TIME_VIEW_REPORTS,
  FLEXTIME_MANAGE_OWN_ACTIVITY,
  SORLA_ACCOUNT_MANAGE,
} = Permission;

/**
 * The rest parameter becomes the `atLeastOne` list. For the periods page, the pair splits into the
 * title "Periods" and a description under `data`, and the list holds the two permissions of
 * `teachers`.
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

const reporters = [FLEX_TIME_MANAGE, FLEX_TIME_VIEW_REPORTS];
const teachers = [FLEXTIME_MANAGE_OWN_ACTIVITY, FLEX_TIME_MANAGE];

/**
 * An empty path is a prefix of every URL, so `pathMatch: 'full'` keeps the dashboard to the
 * parent's bare URL.
 */
export default [
  {
    path: '',
    children: [
      pageRoute({
        ...page('', Titles.PAGE_TITLE_DASHBOARD, ...reporters),
        pathMatch: 'full',
        enableAutoRedirect: true,
        loadComponent: async () =>
          (await import('./dashboard/ftm-dashboard-component.ts')).FtmDashboardComponent,
      }),
      pageRoute({
        ...page(Path.REPORTS, Titles.PAGE_TITLE_REPORTS, ...reporters),
        // This import needs no property access, because the router takes the module's default
        // export as the child routes.
        loadChildren: () => import('./reports/ftm-reports-routes.ts'),
      }),
      pageRoute({
        ...page(Path.PERIODS, Titles.PAGE_TITLE_PERIODS, ...teachers),
        loadComponent: async () =>
          (await import('./periods/ftm-periods-component.ts')).FtmPeriodsComponent,
      }),
      pageRoute({
        ...page(Path.ACTIVITIES, Titles.PAGE_TITLE_ACTIVITIES, ...teachers),
        loadComponent: async () =>
          (await import('./activities/ftm-activity-instances-component.ts'))
            .FtmActivityInstancesComponent,
      }),
      pageRoute({
        ...page(Path.ACTIVITY_TEMPLATES, Titles.PAGE_TITLE_ACTIVITY_TEMPLATES, ...teachers),
        loadComponent: async () =>
          (await import('./templates/ftm-activity-templates-component.ts'))
            .FtmActivityTemplatesComponent,
      }),
      pageRoute({
        ...page(Path.RESTRICTIONS, Titles.PAGE_TITLE_RESTRICTIONS, FLEX_TIME_MANAGE),
        loadComponent: async () =>
          (await import('./restrictions/ftm-restrictions-component.ts')).FtmRestrictionsComponent,
      }),
      pageRoute({
        ...page(Path.SETTINGS, Titles.PAGE_TITLE_SETTINGS, SORLA_ACCOUNT_MANAGE),
        loadComponent: async () =>
          (await import('./settings/ftm-settings-component.ts')).FtmSettingsComponent,
      }),
    ],
  },
] satisfies Routes;
