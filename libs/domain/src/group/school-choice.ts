import type { Actor } from '../role/actor.ts';
import { Permission } from '../role/permission.ts';
import { isStaffRole } from '../role/staff-roles.ts';
import { type GroupRecord, GroupMembershipRank, rankAfterJoin } from './group-record.ts';

// What people can change about their own schools in a district. `schoolCount` is the number of
// schools that they belong to: everybody can choose the first one.

const isLimited = (actor: Actor, schoolCount: number): boolean =>
  schoolCount > 0 && !actor.has(Permission.GROUP_ALLOW_ANY_PARENT_GROUP);

/** People who administer only some schools can't change theirs, because their rights depend on them. */
export const hasFixedSchools = (actor: Actor, schoolCount: number): boolean =>
  isLimited(actor, schoolCount) && actor.has(Permission.SORLA_PEOPLE_MANAGE);

/** Staff see the records of everybody at their schools, so another school has to accept them. */
const needsApproval = (actor: Actor, schoolCount: number): boolean =>
  isLimited(actor, schoolCount) && isStaffRole(actor.role);

/** Returns the rank of somebody who joins the group. Undefined if they can't. */
export function findRankAfterJoin(
  actor: Actor,
  group: Pick<GroupRecord, 'isParent' | 'isPrivate'>,
  schoolCount: number,
) {
  if (group.isParent && hasFixedSchools(actor, schoolCount)) return undefined;
  return group.isParent && needsApproval(actor, schoolCount)
    ? GroupMembershipRank.PENDING
    : rankAfterJoin(group);
}

/** Staff can't leave their last school, or they could choose any other as their first one. */
export const mayLeaveGroup = (
  actor: Actor,
  { isParent }: Pick<GroupRecord, 'isParent'>,
  schoolCount: number,
): boolean =>
  !isParent ||
  (!hasFixedSchools(actor, schoolCount) && (schoolCount > 1 || !needsApproval(actor, schoolCount)));
