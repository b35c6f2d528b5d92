/*
 * Defines the bell schedule section of the console as one parent route with three pages. Each
 * page's code is fetched by a dynamic import when the route needs it. The empty child path
 * redirects to the terms and needs `pathMatch: 'full'`, because an empty path is a prefix of every
 * URL.
 */
import type { Route } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { SorlaManagerRoutes } from '#domain/sorla/sorla-manager-routes.ts';
import type { AccessRestrictions } from '#app/session/access-restrictions.ts';
import { pageRoute } from '#app/session/page-route.ts';

const permissions = { atLeastOne: [Permission.BELL_SCHEDULE_MANAGE] };

/**
 * Only the parent route asks for the setting and the config flag. The pages below it repeat just
 * the permission.
 */
const BELL_SCHEDULE_ACCESS: AccessRestrictions = {
  permissions,
  settings: { only: ['BELL_SCHEDULE_ENABLE'] },
  configFlag: { only: ['bellScheduleEnabled'] },
};

/**
 * Gives the child pages the same visibility and permission, so that they differ only in path,
 * title and component.
 */
const page = (path: string, title: string, loadComponent: NonNullable<Route['loadComponent']>) =>
  pageRoute({
    path,
    title,
    loadComponent,
    navigationVisibility: true,
    accessRestrictions: { permissions },
  });

/** An entry in the console's route table. Its children form a menu in the console's navigation. */
export const BELL_SCHEDULE_ROUTE = pageRoute({
  path: SorlaManagerRoutes.BELL_SCHEDULE,
  title: 'Bell Schedule',
  navigationVisibility: true,
  accessRestrictions: BELL_SCHEDULE_ACCESS,
  data: { isBeta: true },
  children: [
    { path: '', pathMatch: 'full', redirectTo: SorlaManagerRoutes.BELL_SCHEDULE_TERMS },
    page(
      SorlaManagerRoutes.BELL_SCHEDULE_TERMS,
      'Terms',
      async () => (await import('./console/terms/bs-terms-component.ts')).BsTermsComponent,
    ),
    page(
      SorlaManagerRoutes.BELL_SCHEDULE_SCHEDULES,
      'Schedules',
      async () =>
        (await import('./console/schedules/bs-schedules-component.ts')).BsSchedulesComponent,
    ),
    page(
      SorlaManagerRoutes.BELL_SCHEDULE_CALENDAR,
      'Calendar',
      async () => (await import('./console/calendar/bs-calendar-component.ts')).BsCalendarComponent,
    ),
  ],
});
