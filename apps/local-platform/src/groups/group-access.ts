import { Code, ConnectError } from '@connectrpc/connect';
import { GROUP_RIGHTS, type GroupRight, type GroupStanding } from '#domain/group/group-rights.ts';
import { findRankAfterJoin as findRank } from '#domain/group/school-choice.ts';
import { ownSchools } from '../people/visible-people.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { groups, rankOf } from './groups.ts';
import type { SchoolGroup } from './school-group.ts';

/** Whether the group belongs to one of the person's schools, or to no school. */
function isInOwnSchool(school: School, group: SchoolGroup, person: Person): boolean {
  const schoolHash = group.isParent ? group.hash : group.parentGroupHash;
  return !schoolHash || (ownSchools(school, person)?.includes(schoolHash) ?? true);
}

/** Schools are listed for everybody, so that people can choose theirs. */
export const isListedFor = (school: School, group: SchoolGroup, person: Person): boolean =>
  group.isParent || isInOwnSchool(school, group, person) || !!rankOf(group, person);

export const standingOf = (group: SchoolGroup, person: Person) =>
  ({
    rank: rankOf(group, person),
    isPrivate: group.isPrivate,
    allowedRoleTypes: group.allowedRoleTypes,
    allowedCommentingRoleTypes: group.allowedCommentingRoleTypes,
  }) satisfies GroupStanding & Pick<SchoolGroup, 'allowedCommentingRoleTypes'>;

/**
 * In a district, permissions apply only to the groups of the person's own schools. Memberships
 * always apply.
 */
export function hasGroupRight(actor: SchoolActor, group: SchoolGroup, right: GroupRight): boolean {
  const standing = standingOf(group, actor.person);
  const isMember = standing.rank === 'MEMBER' || standing.rank === 'OWNER';
  return (
    (isMember || isInOwnSchool(actor.school, group, actor.person)) &&
    GROUP_RIGHTS[right](actor, standing)
  );
}

/** Counts the schools of a district to which the actor's rights are limited. */
export const schoolCountOf = ({ school, person }: SchoolActor): number =>
  ownSchools(school, person)?.length ?? 0;

/** Returns the rank of somebody who joins the group. Undefined if they can't. */
export const findRankAfterJoin = (actor: SchoolActor, group: SchoolGroup) =>
  findRank(actor, group, schoolCountOf(actor));

/** Throws unless the actor can see the group and, if a right is given, has it in the group. */
export function requireGroup(actor: SchoolActor, hash: string, right?: GroupRight): SchoolGroup {
  const group = groups(actor.school).get(hash);
  if (!group || !isListedFor(actor.school, group, actor.person)) {
    throw new ConnectError('No such group', Code.NotFound);
  }
  requireRight(!right || hasGroupRight(actor, group, right));
  return group;
}

/** Whether the person may add people to some group. */
export function managesGroupMembers(school: School, person: Person): boolean {
  const actor = actorOf(school, person);
  return [...groups(school).values()].some(group => hasGroupRight(actor, group, 'manageMembers'));
}
