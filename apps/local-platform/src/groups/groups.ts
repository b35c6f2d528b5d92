import { storePerson } from '../people/people-events.ts';
import { schoolEvent } from '../school-event.ts';
import { type Person, type School, schoolData } from '../school.ts';
import type { Rank, SchoolGroup } from './school-group.ts';
import { seedGroups } from './seed-groups.ts';

/** By their hash. */
export const groups = schoolData(
  school => new Map(seedGroups(school).map(group => [group.hash, group])),
);

/** Deleted groups by their hash. They decide who still sees what was in them. */
export const deletedGroups = schoolData(() => new Map<string, SchoolGroup>());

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
  storePerson(school, { ...person, parentGroup });
}

/** Emitted when a group has another owner. */
export const groupHandedOver = schoolEvent<SchoolGroup>();

/** The previous owner becomes a member. */
export function handOver(school: School, group: SchoolGroup, newOwnerHash: string): void {
  if (newOwnerHash === group.ownerHash) return;
  if (!group.isParent) group.members.add(group.ownerHash);
  setRank(school, group, newOwnerHash, 'MEMBER');
  group.ownerHash = newOwnerHash;
  groupHandedOver.emit(school, group);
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
