/*
 * Turns stored check-ins into the shapes that replies and reports send out. editableCheckin builds
 * the full view from the other helpers, while the reports also use these on their own.
 */
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { personFields } from '../people/person-view.ts';
import { reportPerson } from '../reports/report-person.ts';
import type { Person, School } from '../school.ts';
import type { StoredCheckin } from './checkins.ts';
import { reasons } from './reasons.ts';

/**
 * The ID and hash come after the spread, so they win over fields of the same name in personFields.
 */
export const checkinPerson = (school: School, person: Person) => ({
  ...personFields(person),
  id: reportPerson(school, person).id,
  hash: person.hash,
});

/**
 * The `!` requires that a reason stays in the map as long as a check-in refers to it.
 */
export const reasonOf = (school: School, { reasonId }: StoredCheckin) =>
  reasons(school).byId.get(reasonId)!;

/**
 * Notes "Late" and "Went home" become "Late / Went home". If one is empty, the other stands
 * without a slash.
 */
export const noteOf = ({ note, checkout }: StoredCheckin): string =>
  [note, checkout?.note].filter(Boolean).join(' / ');

export function editableCheckin(school: School, record: StoredCheckin) {
  const { id, reasonId, isKiosk, currentClass, checkout, manuallyUpdatedAt } = record;
  const reason = reasonOf(school, record);
  // Takes a missing hash, so that an open check-in has an undefined checkoutBy.
  const view = (hash = '') => {
    const person = school.people.get(hash);
    return person && checkinPerson(school, person);
  };
  return {
    checkin: {
      id,
      reasonId,
      reason,
      isKiosk,
      currentClass,
      reasonName: reason.name,
      note: noteOf(record),
      person: view(record.personHash),
      checkinTime: toDateTime(record.time),
      checkinby: view(record.byHash),
      checkoutTime: checkout && toDateTime(checkout.time),
      checkoutBy: view(checkout?.byHash),
      currentClasses: currentClass ? [currentClass] : [],
    },
    manuallyUpdatedAt: manuallyUpdatedAt && toDateTime(manuallyUpdatedAt),
  };
}
