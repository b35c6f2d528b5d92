import { isOwner } from '../group/group-record.ts';
import { GROUP_RIGHTS, type GroupStanding, ownersMayPost } from '../group/group-rights.ts';
import type { Actor } from '../role/actor.ts';
import { type ContentTypeString, contentTypeInfo } from './content-type-string.ts';

/**
 * Whether the actor could write this kind of content today. Authors manage what they have written
 * only while this is true: a teacher who has become a parent no longer sees who attends an event.
 * `group` is the group in which the content is placed.
 */
export function mayStillWrite(
  actor: Actor,
  typeString: ContentTypeString,
  group: GroupStanding | undefined,
): boolean {
  if (group && !GROUP_RIGHTS.seeContent(actor, group)) return false;
  const { createPermission, groupCreatePermission } = contentTypeInfo(typeString);
  if (groupCreatePermission === undefined) return true;
  const permissions = [createPermission, group && groupCreatePermission];
  return (
    (isOwner(group) && ownersMayPost(groupCreatePermission)) ||
    permissions.some(permission => permission !== undefined && actor.has(permission))
  );
}
