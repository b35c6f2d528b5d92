/*
 * Declares the routes that open in an overlay for creating and editing a group and for adding
 * files or links to it. Creating needs a general permission, because there is no group yet, while
 * the others check a right in the group that `:groupHash` names.
 */
import type { Routes } from '@angular/router';
import { GroupsRoute } from '#domain/group/groups-route.ts';
import { Permission } from '#domain/role/permission.ts';
import { pageRoute } from '#app/session/page-route.ts';
import { groupRightGuard } from './group-right-guard.ts';

/**
 * Shared by creating and editing. Only the route for editing has a `groupHash` parameter.
 */
const loadForm = () => import('./form/group-form-page-component.ts');

/** The overlays of groups: their forms, and those for adding files. */
export default [
  pageRoute({
    path: GroupsRoute.OVERLAY_NEW,
    accessRestrictions: { permissions: { only: [Permission.CONTENT_GROUP_CREATE] } },
    loadComponent: loadForm,
  }),
  {
    path: `${GroupsRoute.OVERLAY_UPDATE}/:groupHash`,
    canActivate: [groupRightGuard('edit')],
    loadComponent: loadForm,
  },
  {
    path: `${GroupsRoute.OVERLAY_FILE_UPLOAD}/:groupHash`,
    canActivate: [groupRightGuard('manageFiles')],
    loadComponent: () => import('./files/group-file-upload-overlay-component.ts'),
  },
  {
    path: `${GroupsRoute.OVERLAY_URL_UPLOAD}/:groupHash`,
    canActivate: [groupRightGuard('manageFiles')],
    loadComponent: () => import('./files/group-url-upload-overlay-component.ts'),
  },
] satisfies Routes;
