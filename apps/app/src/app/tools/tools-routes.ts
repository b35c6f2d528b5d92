import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { STUDENT_SCHEDULE_ACCESS } from '../school/schedules/student-schedule-routes.ts';
import { buildPointsPages } from './points/points-page-routes.ts';
import { STUDENT_ID_ROUTES } from './student-id/student-id-routes.ts';

const DASHBOARD_OWNERS = [
  Permission.ADMIN_TOOLS,
  Permission.TEACHER_TOOLS,
  Permission.STUDENT_TOOLS,
];

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const TOOLS_ROUTES: Routes = [
  ...STUDENT_ID_ROUTES,
  pageRoute({
    path: ToolsRoutes.ROOT,
    title: 'My Tools',
    icon: 'sl-tools-menu',
    accessRestrictions: {},
    children: [
      pageRoute({
        path: ToolsRoutes.MY_TOOLS,
        title: 'Dashboard',
        navigationVisibility: true,
        enableAutoRedirect: true,
        accessRestrictions: { permissions: { atLeastOne: DASHBOARD_OWNERS } },
        data: { searchScope: 'content' },
        loadComponent: async () =>
          (await import('./dashboard/my-tools-component.ts')).MyToolsComponent,
      }),
      pageRoute({
        path: ToolsRoutes.MY_CLASS,
        title: 'My Class',
        navigationVisibility: true,
        accessRestrictions: { permissions: { only: [Permission.TEACHER_TOOLS] } },
        loadComponent: async () =>
          (await import('./my-class/my-class-page-component.ts')).MyClassPageComponent,
      }),
      pageRoute({
        path: ToolsRoutes.SCHEDULE,
        title: 'Schedule',
        navigationVisibility: true,
        accessRestrictions: STUDENT_SCHEDULE_ACCESS,
        loadComponent: async () =>
          (await import('./schedule/tools-schedule-component.ts')).ToolsScheduleComponent,
      }),
      pageRoute({
        path: ToolsRoutes.POINTS,
        title: 'Points',
        navigationVisibility: true,
        accessRestrictions: {
          featureFlag: { only: [ModuleToggleKey.TRACKING_ENABLED] },
          permissions: { atLeastOne: DASHBOARD_OWNERS },
        },
        loadComponent: async () =>
          (await import('./points/tools-points-component.ts')).ToolsPointsComponent,
        children: buildPointsPages(ToolsRoutes.LEADERBOARD),
      }),
      pageRoute({
        path: ToolsRoutes.BEHAVIOURS,
        title: 'Behaviors',
        navigationVisibility: true,
        accessRestrictions: {
          featureFlag: { only: [ModuleToggleKey.TRACKING_ENABLED] },
          permissions: { only: [Permission.STUDENT_TOOLS] },
        },
        loadComponent: async () =>
          (await import('./student/behaviours/st-behaviours-component.ts')).StBehavioursComponent,
      }),
      pageRoute({
        path: ToolsRoutes.FLEX_TIME,
        title: 'FlexTime',
        navigationVisibility: true,
        accessRestrictions: {
          featureFlag: { only: [ModuleToggleKey.FLEX_TIME_ENABLED] },
          permissions: { only: [Permission.STUDENT_TOOLS] },
        },
        loadComponent: async () =>
          (await import('./student/flex-time/st-flex-time-component.ts')).StFlexTimeComponent,
      }),
      pageRoute({
        path: ToolsRoutes.NOTIFICATIONS,
        title: 'Notifications',
        navigationVisibility: true,
        accessRestrictions: {},
        loadComponent: async () =>
          (await import('#app/shared/notifications/components/notifications-component.ts'))
            .NotificationsComponent,
      }),
      pageRoute({
        path: ToolsRoutes.PREFERENCES,
        title: 'Preferences',
        navigationVisibility: true,
        accessRestrictions: {},
        loadComponent: async () =>
          (await import('./account/tools-preferences-component.ts')).ToolsPreferencesComponent,
      }),
      { path: '', pathMatch: 'full', redirectTo: ToolsRoutes.MY_TOOLS },
    ],
  }),
];
