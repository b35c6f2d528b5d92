/*
 * Turns each entry of a restriction into one result for the person, of which a single true is
 * enough.
 */
import type { Restriction } from '#generated/membership_list';
import { groups, rankOf } from '../groups/groups.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import type { Person, School } from '../school.ts';
import { userLists } from '../user-lists/user-lists.ts';

/**
 * Whether the person matches at least one entry of the restriction. Without entries, everybody
 * does.
 */
export function matchesRestriction(
  school: School,
  person: Person,
  restriction: Restriction | undefined,
): boolean {
  if (!restriction) return true;
  // Drops an unset list ID, which would otherwise count as an entry that nobody matches.
  const listIds = [...restriction.stickerIds, restriction.membershipListId].filter(Boolean);
  const matches = [
    ...restriction.roles.map(role => role === person.role),
    ...restriction.grades.map(grade => grade === person.grade),
    ...listIds.map(id => membershipLists(school).get(id)?.members.includes(person.hash)),
    ...restriction.userLists.map(id =>
      userLists(school).some(list => list.id === id && list.memberHashes.includes(person.hash)),
    ),
    ...restriction.sorlaGroupHashes.map(hash => {
      const group = groups(school).get(hash);
      // Somebody without a rank is treated like somebody whose membership is pending: neither
      // matches.
      return group && (rankOf(group, person) ?? 'PENDING') !== 'PENDING';
    }),
  ];
  // Entries for deleted lists or groups give undefined but still count, so they don't open the
  // restriction to everybody. For a student in grade 7, the role TEACHER and grade 7 give [false,
  // true], which matches.
  return !matches.length || matches.includes(true);
}
