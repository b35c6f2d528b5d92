/*
 * Builds the route tree of the people module, with a permission requirement on each page. The
 * parent has an empty path, so the children's paths follow directly on the place where the tree is
 * mounted. The router takes the first entry that matches, which decides between the two entries
 * for rostering. The profile page receives its tabs from the caller and adds a redirect for the
 * bare profile link.
 */
import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { PeopleDashboardComponent } from './dashboard/people-dashboard-component.ts';
import { PeopleRoute, PeopleViewProfileRoute } from './people-route.ts';
import { PeopleViewProfileComponent } from './profile/people-view-profile-component.ts';

/**
 * The tabs must include one with the path "dashboard", because the redirect at the end of the
 * profile's children leads there. The redirect needs pathMatch "full": an empty path is otherwise
 * a prefix of every address.
 */
export const buildPeopleRoutes = (profileTabs: Routes): Routes => [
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
        // The import runs when the page is first opened, which keeps its code out of the initial
        // bundle.
        loadComponent: async () =>
          (await import('#app/admin/user-lists/people-user-lists-component.ts'))
            .PeopleUserListsComponent,
      }),
      // The page of the terms sends managers to rostering too, but only owners may change it.
      pageRoute({
        path: PeopleRoute.ROSTERING,
        title: 'Rostering',
        canMatch: [
          () => !inject(PermissionsService).hasPermission(Permission.SORLA_ACCOUNT_MANAGE),
        ],
        accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_PEOPLE_MANAGE] } },
        // Reached only without SORLA_ACCOUNT_MANAGE, since canMatch is false for people who have
        // it and the router then tries the next entry with the same path. Swapping the two entries
        // would send everybody to the second one first.
        loadComponent: async () =>
          (await import('#app/admin/rostering/owners-only-component.ts')).OwnersOnlyComponent,
      }),
      pageRoute({
        path: PeopleRoute.ROSTERING,
        title: 'Rostering',
        navigationVisibility: true,
        accessRestrictions: { permissions: { atLeastOne: [Permission.SORLA_ACCOUNT_MANAGE] } },
        // Somebody with SORLA_ACCOUNT_MANAGE falls through to this entry and gets the real page.
        loadComponent: async () =>
          (await import('#app/admin/rostering/people-rostering-component.ts'))
            .PeopleRosteringComponent,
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
          ...profileTabs,
          { path: '', pathMatch: 'full', redirectTo: PeopleViewProfileRoute.DASHBOARD },
        ],
      }),
    ],
  },
];
