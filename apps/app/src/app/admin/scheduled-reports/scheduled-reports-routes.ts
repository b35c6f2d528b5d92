/*
 * Declares the route of the page for scheduled reports and the permission that it requires.
 */
import { Permission } from '#domain/role/permission.ts';
import { SorlaManagerRoutes } from '#domain/sorla/sorla-manager-routes.ts';
import { pageRoute } from '#app/session/page-route.ts';

export const SCHEDULED_REPORTS_ROUTE = pageRoute({
  path: SorlaManagerRoutes.SCHEDULED_REPORTS,
  title: 'Scheduled Reports',
  navigationVisibility: true,
  accessRestrictions: { permissions: { atLeastOne: [Permission.SCHEDULED_REPORTS_MANAGE] } },
  // The dynamic import puts off loading the page's code until this function is called.
  loadComponent: async () =>
    (await import('./page/scheduled-reports-component.ts')).ScheduledReportsComponent,
});
