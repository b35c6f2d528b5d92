import type { Actor } from '../role/actor.ts';
import { Permission } from '../role/permission.ts';
import { type GroupRecord, isMember, isOwner } from './group-record.ts';

/** A group with the actor's rank in it. */
export type GroupStanding = Pick<GroupRecord, 'rank' | 'isPrivate' | 'allowedRoleTypes'>;

type GroupRule = (actor: Actor, group: GroupStanding) => boolean;

const ownerOr =
  (permission: Permission): GroupRule =>
  (actor, group) =>
    isOwner(group) || actor.has(permission);

const seeContent: GroupRule = (actor, group) =>
  isMember(group) || actor.has(Permission.CONTENT_GROUP_VIEWALL);

/** What a person may do in a group. Menus, guards and the platform all read this table. */
export const GROUP_RIGHTS = {
  /** The feed, events, polls and files. */
  seeContent,
  seeMembers: (actor, group) => !group.isPrivate || seeContent(actor, group),
  post: (actor, group) =>
    ownerOr(Permission.SUPERADMIN)(actor, group) ||
    (isMember(group) && group.allowedRoleTypes.includes(actor.role ?? '')),
  edit: ownerOr(Permission.SORLA_CONTENT_UPDATE_OTHERS),
  delete: ownerOr(Permission.CONTENT_GROUP_MANAGE),
  manageMembers: ownerOr(Permission.CONTENT_GROUP_MANAGE),
  manageFiles: ownerOr(Permission.CONTENT_GROUP_MANAGE),
  seePhotos: (actor, group) =>
    !group.isPrivate || isMember(group) || actor.has(Permission.SORLA_MANAGE),
  addPhotos: (actor, group) =>
    actor.has(Permission.SORLA_MANAGE) ||
    (actor.has(Permission.GALLERY_ADD_PHOTO) && isMember(group)),
} as const satisfies Record<string, GroupRule>;

export type GroupRight = keyof typeof GROUP_RIGHTS;

/** Whether the owner of a group may post a kind of content there without its `permission`. */
export const ownersMayPost = (permission: Permission): boolean =>
  permission !== Permission.GROUP_CONTENT_FULL_GRAPHIC_CREATE;

/** Whether the actor may post the kind of content that `permission` guards. */
export function mayPostTypeToGroup(
  actor: Actor,
  group: GroupStanding,
  permission: Permission,
): boolean {
  if (actor.has(Permission.SUPERADMIN) || (isOwner(group) && ownersMayPost(permission)))
    return true;
  return GROUP_RIGHTS.post(actor, group) && actor.has(permission);
}
