import { Permission } from '#domain/role/permission.ts';
import { toTimestamp } from '../content/card-facts.ts';
import { displayNameOf, personFields } from '../people/person-view.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import { type Attendance, statusOf, ticketCountOf } from './attendance.ts';
import type { EventData } from './event-data.ts';
import { type EventGuest, guestsOf } from './event-guests.ts';

/** Returns the people of an event who count, sorted by name. */
export const peopleOf = (
  { school }: SchoolActor,
  event: EventData,
  test: (attendance: Attendance) => boolean,
): EventGuest[] =>
  guestsOf(school, event, test).sort((a, b) =>
    displayNameOf(a.person).localeCompare(displayNameOf(b.person)),
  );

/**
 * Students who manage an event receive no ID numbers, and staff only those of their own school. The
 * times and guests are only for managers.
 */
export function eventPersonView(
  viewer: SchoolActor,
  { person, attendance }: EventGuest,
  isManager = true,
) {
  const seesRecord =
    viewer.has(Permission.VIEW_PROFILE) && isVisibleTo(viewer.school, viewer.person)(person);
  const studentId = seesRecord ? person.studentId : '';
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
