import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { hasGroupRight } from './group-access.ts';
import { groups, rankOf, setRank } from './groups.ts';
import type { SchoolGroup } from './school-group.ts';

const plain = (name: string) => name.trim().toLowerCase();

/**
 * Returns the groups in an imported row, if the caller may add members to them. Otherwise returns
 * the reason.
 */
export function findNamedGroups(
  school: School,
  caller: Person,
  names: readonly string[],
): SchoolGroup[] | string {
  if (!names.length) return [];
  const actor = actorOf(school, caller);
  const found = names.map(name =>
    [...groups(school).values()].find(
      group =>
        plain(group.name) === plain(name) &&
        // The right to move somebody to a school is checked when the person's record is saved.
        (group.isParent || hasGroupRight(actor, group, 'manageMembers')),
    ),
  );
  const missing = names.filter((_, index) => !found[index]);
  return missing.length
    ? `There is no group to add people to with the name ${missing.join(', ')}`
    : found.map(group => group!);
}

/** Schools of a district are part of the person's record, so they aren't handled here. */
export function joinGroups(school: School, { hash }: Person, chosen: readonly SchoolGroup[]): void {
  for (const group of chosen) {
    const rank = rankOf(group, school.people.get(hash)!);
    if (!group.isParent && (!rank || rank === 'PENDING')) setRank(school, group, hash, 'MEMBER');
  }
}
