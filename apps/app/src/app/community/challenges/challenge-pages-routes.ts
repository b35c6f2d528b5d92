/*
 * Defines the child routes for composing, editing and managing challenges. The create routes check
 * rights to post, while the edit and response routes leave the decision to
 * `managesChallengeGuard`. One `composer` object supplies the title, the leave check and the lazy
 * component to every create and edit route, so a change there reaches them all.
 */
import { inject } from '@angular/core';
import type { Routes } from '@angular/router';
import { contentTypeInfo } from '#domain/content/content-type-string.ts';
import { mayPostTypeToGroup } from '#domain/group/group-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import type ChallengeComposerPageComponent from './composer/challenge-composer-page-component.ts';
import { managesChallengeGuard } from './manages-challenge-guard.ts';

const { createPermission, groupCreatePermission } = contentTypeInfo('challenge');
const withCommunity = { only: [ModuleToggleKey.COMMUNITY_ENABLED] };

/**
 * The `canDeactivate` check hands the decision to the page's `mayLeave()`. Without a page instance
 * it gives true, so navigation isn't blocked.
 */
const composer = {
  title: 'Challenge',
  canDeactivate: [(page: ChallengeComposerPageComponent | null) => page?.mayLeave() ?? true],
  loadComponent: () => import('./composer/challenge-composer-page-component.ts'),
};

/**
 * Two paths, because `:step` is optional when editing. The same array is used under `m`,
 * `g/:groupHash` and `p/:programHash`.
 */
const editRoutes: Routes = ['edit/:contentHash', 'edit/:contentHash/:step'].map(path => ({
  ...composer,
  path,
  canActivate: [managesChallengeGuard],
}));

const createRoute = pageRoute({
  ...composer,
  path: 'create/:step',
  accessRestrictions: {
    featureFlag: withCommunity,
    permissions: { only: [createPermission!, Permission.SORLA_CONTENT_MAIN_FEED] },
  },
});

/** The composer, and the pages about the user's own challenges. */
export default [
  { path: 'm', children: [createRoute, ...editRoutes] },
  {
    path: 'g/:groupHash',
    children: [
      {
        ...composer,
        path: 'create/:step',
        canActivate: [
          async ({ params }: { params: Readonly<Record<string, string>> }) => {
            // Both services are injected before the `await`, because the injection context is gone
            // once the function resumes.
            const [groups, permissions] = [inject(GroupsFacade), inject(PermissionsService)];
            await groups.whenLoaded();
            // Looking the group up before loading ends could miss it and deny access. A hash that
            // matches no group does deny it.
            const group = groups.getGroup(params['groupHash']);
            return !!group && mayPostTypeToGroup(permissions.actor, group, groupCreatePermission!);
          },
        ],
      },
      ...editRoutes,
    ],
  },
  { path: 'p/:programHash', children: editRoutes },
  pageRoute({
    path: 'admin/summary',
    title: 'Your challenges',
    accessRestrictions: {
      featureFlag: withCommunity,
      permissions: {
        atLeastOne: [Permission.CONTENT_CHALLENGE_CREATE, Permission.CONTENT_CHALLENGE_MANAGE],
      },
    },
    loadComponent: () => import('./admin/challenges-summary-admin-page-component.ts'),
  }),
  {
    path: 'admin/responses/:id',
    title: 'Responses',
    canActivate: [managesChallengeGuard],
    loadComponent: () => import('./admin/challenge-responses-admin-page-component.ts'),
  },
] satisfies Routes;
