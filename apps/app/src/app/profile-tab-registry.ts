/*
 * Declares the routes that make up a person's profile, one per tab, in the form the Angular router
 * takes. Each entry pairs a path and a title with access restrictions and a loader, and
 * pageRoute() turns it into a route. The loaders are functions around dynamic imports, so a tab's
 * code is fetched when the router needs it and not together with this table.
 */
import type { Routes } from '@angular/router';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { PeopleViewProfileRoute } from './admin/people/people-route.ts';
import { STUDENT_SCHEDULE_ACCESS } from './school/schedules/student-schedule-routes.ts';
import { buildPointsPages } from './tools/points/points-page-routes.ts';

/**
 * The tabs of a person's profile. Pages that people also have in "My Tools" get the person from
 * `injectShownPerson()`. The tabs titled "Behaviors" and "FlexTime" exist for students only.
 */
export const ProfileTabRegistry: Routes = [
  pageRoute({
    path: PeopleViewProfileRoute.DASHBOARD,
    title: 'Dashboard',
    navigationVisibility: true,
    accessRestrictions: {},
    // The module is imported by name, so the loader picks the class out of it before handing it to
    // the router.
    loadComponent: async () =>
      (await import('./admin/people/profile/people-profile-dashboard-component.ts'))
        .PeopleProfileDashboardComponent,
  }),
  pageRoute({
    path: PeopleViewProfileRoute.SCHEDULE,
    title: 'Schedule',
    navigationVisibility: true,
    accessRestrictions: STUDENT_SCHEDULE_ACCESS,
    // The restrictions of this tab are a constant of the student schedule routes, so an edit there
    // also reaches this tab.
    loadComponent: async () =>
      (await import('./admin/people/profile/pvp-schedule-component.ts')).PvpScheduleComponent,
  }),
  pageRoute({
    path: PeopleViewProfileRoute.BEHAVIOURS,
    title: 'Behaviors',
    navigationVisibility: true,
    accessRestrictions: { featureFlag: { only: [ModuleToggleKey.TRACKING_ENABLED] } },
    loadComponent: async () =>
      (await import('./tools/student/behaviours/st-behaviours-component.ts')).StBehavioursComponent,
  }),
  pageRoute({
    path: PeopleViewProfileRoute.POINTS,
    title: 'Points',
    navigationVisibility: true,
    accessRestrictions: { featureFlag: { only: [ModuleToggleKey.TRACKING_ENABLED] } },
    // This component is the parent of the pages in children, which are built for the YOUR_POINTS
    // route.
    loadComponent: async () =>
      (await import('./tools/points/tools-points-component.ts')).ToolsPointsComponent,
    children: buildPointsPages(ToolsRoutes.YOUR_POINTS),
  }),
  pageRoute({
    path: PeopleViewProfileRoute.FLEXTIME,
    title: 'FlexTime',
    navigationVisibility: true,
    accessRestrictions: { featureFlag: { only: [ModuleToggleKey.FLEX_TIME_ENABLED] } },
    loadComponent: async () =>
      (await import('./tools/student/flex-time/st-flex-time-component.ts')).StFlexTimeComponent,
  }),
  pageRoute({
    path: PeopleViewProfileRoute.CONTENT,
    title: 'Content',
    navigationVisibility: true,
    accessRestrictions: { featureFlag: { only: [ModuleToggleKey.COMMUNITY_ENABLED] } },
    // The module is returned whole, without picking a class. Angular then takes its default
    // export, so the component has to stay the default export there.
    loadComponent: () => import('./admin/people/profile/pvp-content-component.ts'),
  }),
];
