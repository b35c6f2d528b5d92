import type { Routes } from '@angular/router';
import { Permission } from '#domain/role';
import { ModuleToggleKey } from '#domain/sorla';
import { pageRoute } from '#app/session';
import { STUDENT_SCHEDULE_ACCESS } from '../../school/schedules/student-schedule-routes.ts';
import { PeopleDashboardComponent } from './dashboard/people-dashboard-component.ts';
import { PeopleRoute, PeopleViewProfileRoute } from './people-route.ts';
import { PeopleProfileDashboardComponent } from './profile/people-profile-dashboard-component.ts';
import { PeopleProfileMessages } from './profile/people-profile-messages.ts';
import { PeopleViewProfileComponent } from './profile/people-view-profile-component.ts';

export default [
  {
    path: '',
    children: [
      pageRoute({
        path: '',
        pathMatch: 'full',
        title: 'People',
        navigationVisibility: true,
        accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE] } },
        enableAutoRedirect: true,
        component: PeopleDashboardComponent,
      }),
      pageRoute({
        path: PeopleRoute.USER_LISTS,
        title: 'User Lists',
        navigationVisibility: true,
        accessRestrictions: { permissions: { atLeastOne: [Permission.USER_LIST_VIEW] } },
        loadComponent: async () =>
          (await import('#app/admin/user-lists/components')).PeopleUserListsComponent,
      }),
      pageRoute({
        path: PeopleRoute.ROSTERING,
        title: 'Rostering',
        navigationVisibility: true,
        accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_ACCOUNT_MANAGE] } },
        loadComponent: async () =>
          (await import('#app/admin/rostering/components')).PeopleRosteringComponent,
      }),
      pageRoute({
        path: PeopleRoute.OVERVIEW,
        title: 'Overview',
        navigationVisibility: true,
        accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE] } },
        loadComponent: async () =>
          (await import('./admin/admin-people-page-component.ts')).AdminPeoplePageComponent,
      }),
      pageRoute({
        path: PeopleRoute.VIEW_PROFILE,
        accessRestrictions: { permissions: { atLeastOne: [Permission.VIEW_PROFILE] } },
        component: PeopleViewProfileComponent,
        children: [
          {
            path: PeopleViewProfileRoute.DASHBOARD,
            title: PeopleProfileMessages.DASHBOARD,
            data: { navigationVisibility: true },
            component: PeopleProfileDashboardComponent,
          },
          pageRoute({
            path: PeopleViewProfileRoute.SCHEDULE,
            title: PeopleProfileMessages.SCHEDULE,
            navigationVisibility: true,
            accessRestrictions: STUDENT_SCHEDULE_ACCESS,
            loadComponent: async () =>
              (await import('./profile/pvp-schedule-component.ts')).PvpScheduleComponent,
          }),
          pageRoute({
            path: PeopleViewProfileRoute.CONTENT,
            title: PeopleProfileMessages.CONTENT,
            navigationVisibility: true,
            accessRestrictions: { featureFlag: { only: [ModuleToggleKey.COMMUNITY_ENABLED] } },
            loadComponent: () => import('./profile/pvp-content-component.ts'),
          }),
          { path: '', pathMatch: 'full', redirectTo: PeopleViewProfileRoute.DASHBOARD },
        ],
      }),
    ],
  },
] satisfies Routes;
