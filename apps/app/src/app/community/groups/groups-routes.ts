/*
 * Maps the addresses of the group area to its pages: a frame with two lists, and the view of one
 * group with its tabs. Empty paths redirect to the user's own groups and to the feed. The tabs for
 * members share a guard, which protects the address, and a restriction in their data, which
 * decides on the link. The about tab has neither, so it stays reachable for people outside the
 * group.
 */
import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { GroupsRoute } from '#domain/group/groups-route.ts';
import { Permission } from '#domain/role/permission.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { groupMemberGuard } from '#app/shared/group-data/group-member-guard.ts';
import { GroupListPageComponent } from './list/group-list-page-component.ts';
import { GroupsListLayoutComponent } from './list/groups-list-layout-component.ts';
import { ViewGroupAboutPageComponent } from './view/view-group-about-page-component.ts';
import { ViewGroupEventsPageComponent } from './view/view-group-events-page-component.ts';
import { ViewGroupFeedPageComponent } from './view/view-group-feed-page-component.ts';
import { ViewGroupPageComponent } from './view/view-group-page-component.ts';

/** Hides a tab from people whom `groupMemberGuard` would redirect. */
function hasGroupDetailAccess(): boolean {
  // `inject` works only in an injection context, so whoever evaluates this restriction has to call
  // it within one.
  const groups = inject(GroupsFacade);
  return groups.canAccessAllGroups() || groups.isMemberOrOwnerOfCurrentGroup();
}

/**
 * Spread this before the fields of a tab. The spread is shallow, so a tab with its own `data`
 * replaces the whole object and must repeat what it still needs, as the polls do, while it keeps
 * the guard.
 */
const forMembers = {
  canActivate: [groupMemberGuard],
  data: { navigationVisibility: true, accessRestrictions: { custom: hasGroupDetailAccess } },
};

export default [
  {
    path: '',
    component: GroupsListLayoutComponent,
    children: [
      { path: '', pathMatch: 'full', redirectTo: GroupsRoute.MY_LIST },
      { path: GroupsRoute.LIST, title: 'List Groups', component: GroupListPageComponent },
      {
        path: GroupsRoute.MY_LIST,
        title: 'My Groups',
        data: { isMine: true },
        component: GroupListPageComponent,
      },
    ],
  },
  {
    path: `${GroupsRoute.VIEW}/:groupHash`,
    title: 'Group',
    component: ViewGroupPageComponent,
    children: [
      { path: '', pathMatch: 'full', redirectTo: GroupsRoute.GROUP_FEED },
      {
        ...forMembers,
        path: GroupsRoute.GROUP_FEED,
        title: 'Group Feed',
        component: ViewGroupFeedPageComponent,
      },
      {
        ...forMembers,
        path: GroupsRoute.GROUP_EVENTS,
        title: 'Events',
        component: ViewGroupEventsPageComponent,
        // These child routes are fetched when the router first needs them, unlike the component of
        // the tab, which is part of this bundle.
        loadChildren: () => import('../events/events-page-routes.ts'),
      },
      {
        ...forMembers,
        path: GroupsRoute.GROUP_FILES,
        title: 'Files',
        // The module has a named export, so it is picked here. The router unwraps only default
        // exports by itself.
        loadComponent: async () =>
          (await import('./files/view-group-files-page-component.ts')).ViewGroupFilesPageComponent,
      },
      {
        ...forMembers,
        path: GroupsRoute.GROUP_POLLS,
        title: 'Polls',
        // Only the link needs the permission, because members can open polls through links too.
        data: {
          navigationVisibility: true,
          accessRestrictions: {
            custom: hasGroupDetailAccess,
            permissions: { only: [Permission.SORLA_POLLS_MANAGE] },
          },
        },
        loadComponent: async () =>
          (await import('./view/view-group-polls-page-component.ts')).ViewGroupPollsPageComponent,
      },
      {
        path: GroupsRoute.GROUP_ABOUT,
        title: 'About',
        data: { navigationVisibility: true },
        component: ViewGroupAboutPageComponent,
      },
    ],
  },
] satisfies Routes;
