import { Permission } from '#domain/role/permission.ts';
import { toTimestamp } from '../content/card-facts.ts';
import { displayNameOf, personFields } from '../people/person-view.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { Person } from '../school.ts';
import { type Attendance, statusOf, ticketCountOf } from './attendance.ts';
import type { EventData } from './event-kind.ts';

export interface EventGuest {
  readonly person: Person;
  readonly attendance: Attendance;
}

/** The people of an event, by name. Those who left the school are skipped. */
export const peopleOf = (
  { school }: SchoolActor,
  { people }: EventData,
  test: (attendance: Attendance) => boolean,
): EventGuest[] =>
  [...people]
    .flatMap(([hash, attendance]) => {
      const person = school.people.get(hash);
      return person && test(attendance) ? { person, attendance } : [];
    })
    .sort((a, b) => displayNameOf(a.person).localeCompare(displayNameOf(b.person)));

/** A student who manages an event sees no ID numbers. Times and guests are for managers. */
export function eventPersonView(
  viewer: SchoolActor,
  { person, attendance }: EventGuest,
  isManager = true,
) {
  const studentId = viewer.has(Permission.VIEW_PROFILE) ? person.studentId : '';
  const view = { ...personFields(person), studentId, currentStatus: statusOf(attendance) };
  if (!isManager) return view;
  return {
    ...view,
    checkedInTime: toTimestamp(attendance.checkedInAt),
    checkedOutTime: toTimestamp(attendance.checkedOutAt),
    ticketCount: ticketCountOf(attendance),
    guests: (attendance.ticket?.guests ?? []).map(({ name, checkedInAt, checkedOutAt }) => ({
      name,
      checkedInTime: toTimestamp(checkedInAt),
      checkedOutTime: toTimestamp(checkedOutAt),
    })),
  };
}
