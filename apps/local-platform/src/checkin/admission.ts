import type { RestrictionCode } from '#domain/restriction/restriction-error.ts';
import type { CheckinReason } from '#generated/checkin';
import type { Restriction } from '#generated/membership_list';
import { isThereOn } from '../people/people-at-start.ts';
import { matchesRestriction } from '../restriction/matches-restriction.ts';
import type { Person, School } from '../school.ts';
import { checkinsOn, isStudent } from './checkins.ts';

/**
 * Returns a function that lists the restrictions that exclude a person on that day. Matching one
 * entry of a restriction is enough to be admitted.
 */
export function restrictionRefusals(
  school: School,
  restriction: Restriction | undefined,
  day: Date,
): (person: Person) => RestrictionCode[] {
  if (!restriction) return () => [];
  const entries: [RestrictionCode, number][] = [
    ['ROLE', restriction.roles.length],
    ['GRADE', restriction.grades.length],
    ['STICKER', restriction.stickerIds.length],
    ['GROUP', restriction.sorlaGroupHashes.length],
    ['USER_LIST', restriction.userLists.length],
    ['MEMBERSHIP_LIST', restriction.membershipListId],
  ];
  const kinds = entries.flatMap(([code, isSet]) => (isSet ? code : []));
  const earlierId = restriction.restrictedCheckinReasonId;
  const cameEarlier = earlierId ? hashesCheckedIn(school, day, earlierId) : undefined;
  return person => {
    if (cameEarlier?.has(person.hash)) return [];
    if (kinds.length && matchesRestriction(school, person, restriction)) return [];
    return cameEarlier ? [...kinds, 'CHECKIN_REASON'] : kinds;
  };
}

/**
 * Returns the students among these people who may check in for the reason but didn't do so on that
 * day.
 */
export function absenteesOf(
  school: School,
  reason: CheckinReason,
  day: Date,
  people: readonly Person[],
): Person[] {
  const present = hashesCheckedIn(school, day, reason.id);
  const refusalsOf = restrictionRefusals(school, reason.restriction, day);
  const isThere = isThereOn(school, day);
  return people.filter(
    one => isStudent(one) && !present.has(one.hash) && isThere(one.hash) && !refusalsOf(one).length,
  );
}

const hashesCheckedIn = (school: School, day: Date, reasonId: number) =>
  new Set(checkinsOn(school, day, reasonId).map(({ personHash }) => personHash));
