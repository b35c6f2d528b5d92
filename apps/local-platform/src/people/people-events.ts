import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { compareNames } from '#domain/name-search/compare-names.ts';
import { isStaffRole } from '#domain/role/staff-roles.ts';
import { clock } from '../clock.ts';
import { schoolEvent } from '../school-event.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { leavers } from './people-at-start.ts';

interface PersonChange {
  readonly before: Person;
  readonly after: Person;
}

/** Emitted after every change of a person. */
export const personChanged = schoolEvent<Person>();

/** Emitted when a person was archived, which also happens before they are deleted permanently. */
export const personArchived = schoolEvent<Person>();

/** Emitted when a person was deleted permanently. */
export const personDeleted = schoolEvent<Person>();

/** Emitted when a person has joined or left a school of the district. */
export const personMoved = schoolEvent<PersonChange>();

export const personRoleChanged = schoolEvent<PersonChange>();

/** Emitted when the school has made a person's account inactive or active again. */
export const accountSwitched = schoolEvent<Person>();

/** Not emitted for archived people whose old or new address belongs to somebody else. */
export const personEmailChanged = schoolEvent<PersonChange>();

/**
 * Emitted when an address leaves the lists on which it stands for its former holder: somebody else
 * has got it, its holder doesn't belong to the staff any more, or no record has it and nobody could
 * tell it from an address outside the school later.
 */
export const addressReleased = schoolEvent<{ readonly before: Person; readonly after?: Person }>();

/** An import asks for thousands of addresses, so this mustn't copy or convert anything per person. */
function findHolder(
  { people }: School,
  email: string,
  matches: (person: Person) => boolean,
): Person | undefined {
  for (const one of people.values()) if (one.email === email && matches(one)) return one;
  return undefined;
}

/** The lists are about all students, so the office decides whether a parent stays on them. */
const leavesStaff = ({ before, after }: PersonChange) =>
  isStaffRole(before.role) && !isStaffRole(after.role);

/** The hash of the person who got an address last, by the address. */
const lastHolders = schoolData(() => new Map<string, string>());

/** Somebody who returns to the school gets a new record, and keeps their place on the lists. */
function releaseAddress(school: School, after: Person): void {
  const { email, hash, isArchived } = after;
  const belongsToOther = isArchived && findHolder(school, email, one => !one.isArchived);
  if (!email || belongsToOther) return;
  const last = school.people.get(lastHolders(school).get(email) ?? '');
  const before = last?.email === email ? last : findHolder(school, email, one => one.isArchived);
  lastHolders(school).set(email, hash);
  if (!before?.isArchived) return;
  const change = { before, after };
  if (compareNames(before, after) !== 'same' || leavesStaff(change))
    addressReleased.emit(school, change);
}

/** Stores a person, and tells the topics that refer to them what has changed. */
export function storePerson(school: School, after: Person): void {
  const before = school.people.get(after.hash);
  school.people.set(after.hash, after);
  if (after.email !== before?.email) releaseAddress(school, after);
  if (!before) return;
  personChanged.emit(school, after);
  const change = { before, after };
  if (after.isArchived && !before.isArchived) {
    leavers(school).set(after.hash, clock.now());
    personArchived.emit(school, after);
  }
  if (after.isInactive !== before.isInactive) accountSwitched.emit(school, after);
  if (after.role !== before.role) personRoleChanged.emit(school, change);
  if (leavesStaff(change) && !after.isArchived) addressReleased.emit(school, change);
  if (after.email !== before.email) {
    const belongsToOther = (email: string) =>
      after.isArchived && findHolder(school, email, one => !one.isArchived);
    if (!belongsToOther(before.email)) {
      if (belongsToOther(after.email)) addressReleased.emit(school, { before });
      else personEmailChanged.emit(school, change);
    }
  }
  if (!isDeepEqual(after.parentGroup ?? [], before.parentGroup ?? [])) {
    personMoved.emit(school, change);
  }
}
