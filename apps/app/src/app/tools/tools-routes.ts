import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session';
import { STUDENT_SCHEDULE_ACCESS } from '../school/schedules/student-schedule-routes.ts';
import { STUDENT_ID_ROUTES } from './student-id/student-id-routes.ts';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const TOOLS_ROUTES: Routes = [
  ...STUDENT_ID_ROUTES,
  // A module of its own until My Tools has a row of pages.
  pageRoute({
    path: 'tools/schedule',
    title: 'Schedule',
    icon: 'sl-schedule-menu',
    accessRestrictions: STUDENT_SCHEDULE_ACCESS,
    loadComponent: async () =>
      (await import('./schedule/tools-schedule-component.ts')).ToolsScheduleComponent,
  }),
  {
    path: 'tools',
    children: [
      {
        path: 'notifications',
        title: 'My Tools',
        loadComponent: async () =>
          (await import('#app/shared/notifications/components')).NotificationsComponent,
      },
      { path: '', pathMatch: 'full', redirectTo: 'notifications' },
    ],
  },
];
