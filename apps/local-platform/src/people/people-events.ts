import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { schoolEvent } from '../school-event.ts';
import type { Person, School } from '../school.ts';

interface PersonChange {
  readonly before: Person;
  readonly after: Person;
}

/** Emitted when a person was archived, which also happens before they are deleted permanently. */
export const personArchived = schoolEvent<Person>();

/** Emitted when a person was deleted permanently. */
export const personDeleted = schoolEvent<Person>();

/** Emitted when a person has joined or left a school of the district. */
export const personMoved = schoolEvent<PersonChange>();

export const personRoleChanged = schoolEvent<PersonChange>();

/** Emitted when the school has made a person's account inactive or active again. */
export const accountSwitched = schoolEvent<Person>();

/** Not emitted for archived people, because somebody else may have their old address by now. */
export const personEmailChanged = schoolEvent<PersonChange>();

/**
 * Emitted with the address of a person who was deleted permanently, unless somebody else has it.
 * Nobody could tell it from an address outside the school later, so it leaves all lists.
 */
export const addressDeleted = schoolEvent<string>();

/** Replaces the record of a person, and tells the topics that refer to them what has changed. */
export function storePerson(school: School, after: Person): void {
  const before = school.people.get(after.hash);
  school.people.set(after.hash, after);
  if (!before) return;
  const change = { before, after };
  if (after.isArchived && !before.isArchived) personArchived.emit(school, after);
  if (after.role !== before.role) personRoleChanged.emit(school, change);
  if (after.email !== before.email && !after.isArchived) personEmailChanged.emit(school, change);
  if (!isDeepEqual(after.parentGroup ?? [], before.parentGroup ?? [])) {
    personMoved.emit(school, change);
  }
}
