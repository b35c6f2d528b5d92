import { type GroupRecord, isOwner } from '../group/group-record.ts';
import type { Actor } from '../role/actor.ts';
import { Permission } from '../role/permission.ts';

export interface CommentingRules {
  /**
   * The roles that the content itself allows. When the list is empty, that of the group or the
   * Sorla applies.
   */
  readonly contentRoles: readonly string[] | null | undefined;
  /** The group that the content was posted in, with the actor's rank. */
  readonly group: Pick<GroupRecord, 'rank' | 'allowedCommentingRoleTypes'> | undefined;
  readonly sorlaRoles: readonly string[];
}

export function mayComment(
  actor: Actor,
  { contentRoles, group, sorlaRoles }: CommentingRules,
): boolean {
  if (actor.has(Permission.SUPERADMIN)) return true;
  if (!actor.has(Permission.CONTENT_COMMENT_CREATE) || !actor.role) return false;
  if (isOwner(group)) return true;
  const defaults = group?.allowedCommentingRoleTypes ?? sorlaRoles;
  return (contentRoles?.length ? contentRoles : defaults).includes(actor.role);
}
