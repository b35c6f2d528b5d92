import { Code, ConnectError } from '@connectrpc/connect';
import { GROUP_RIGHTS, type GroupRight, type GroupStanding } from '#domain/group/group-rights.ts';
import { ownSchools } from '../people/visible-people.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import { type Person, type School, schoolData } from '../school.ts';
import type { Rank, SchoolGroup } from './school-group.ts';
import { seedGroups } from './seed-groups.ts';

/** By their hash. */
export const groups = schoolData(
  school => new Map(seedGroups(school).map(group => [group.hash, group])),
);

/** Returns the schools of a district's Sorla. Other Sorlas have none. */
export const parentGroups = (school: School): SchoolGroup[] =>
  [...groups(school).values()].filter(({ isParent }) => isParent);

/**
 * Returns the person's rank in the group. `Person.parentGroup` determines who belongs to a school
 * of a district.
 */
export function rankOf(group: SchoolGroup, person: Person): Rank | undefined {
  if (person.hash === group.ownerHash) return 'OWNER';
  const isMember = group.isParent
    ? person.parentGroup?.includes(group.hash)
    : group.members.has(person.hash);
  if (isMember) return 'MEMBER';
  return group.pending.has(person.hash) ? 'PENDING' : undefined;
}

/** Changes the rank of anybody but the owner. Undefined removes the person. */
export function setRank(
  school: School,
  group: SchoolGroup,
  personHash: string,
  rank: Exclude<Rank, 'OWNER'> | undefined,
): void {
  group.pending[rank === 'PENDING' ? 'add' : 'delete'](personHash);
  if (!group.isParent) {
    group.members[rank === 'MEMBER' ? 'add' : 'delete'](personHash);
    return;
  }
  const person = school.people.get(personHash)!;
  const others = (person.parentGroup ?? []).filter(hash => hash !== group.hash);
  const parentGroup = rank === 'MEMBER' ? [...others, group.hash] : others;
  school.people.set(personHash, { ...person, parentGroup });
}

/** The previous owner becomes a member. */
export function handOver(school: School, group: SchoolGroup, newOwnerHash: string): void {
  if (newOwnerHash === group.ownerHash) return;
  if (!group.isParent) group.members.add(group.ownerHash);
  setRank(school, group, newOwnerHash, 'MEMBER');
  group.ownerHash = newOwnerHash;
}

/** Returns the people with a rank in the group, the owner first. Archived people are left out. */
export function peopleIn({ people }: School, group: SchoolGroup): [Person, Rank][] {
  const candidates = group.isParent ? people.keys() : [...group.members, ...group.pending];
  return [...new Set([group.ownerHash, ...candidates])].flatMap((hash): [Person, Rank][] => {
    const person = people.get(hash);
    const rank = person && !person.isArchived && rankOf(group, person);
    return rank ? [[person, rank]] : [];
  });
}

/** Whether the group belongs to one of the person's schools, or to no school. */
function isInOwnSchool(group: SchoolGroup, person: Person): boolean {
  const schoolHash = group.isParent ? group.hash : group.parentGroupHash;
  return !schoolHash || (ownSchools(person)?.includes(schoolHash) ?? true);
}

/** Schools are listed for everybody, so that people can choose theirs. */
export const isListedFor = (group: SchoolGroup, person: Person): boolean =>
  group.isParent || isInOwnSchool(group, person) || !!rankOf(group, person);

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
  return (isMember || isInOwnSchool(group, actor.person)) && GROUP_RIGHTS[right](actor, standing);
}

/** Throws unless the actor can see the group and, if a right is given, has it in the group. */
export function requireGroup(actor: SchoolActor, hash: string, right?: GroupRight): SchoolGroup {
  const group = groups(actor.school).get(hash);
  if (!group || !isListedFor(group, actor.person)) {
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
