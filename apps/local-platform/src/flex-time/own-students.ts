import { Code, ConnectError } from '@connectrpc/connect';
import type { FlexTimeActivity } from '#generated/flex_time';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { isVisibleTo } from '../people/visible-people.ts';
import type { Person, School } from '../school.ts';
import type { StoredRegistration } from './flex-store.ts';

/** Returns the hashes of the activity's teacher and of the additional ones. */
export const teachersOf = (
  school: School,
  { createdByPerson, teacherListId }: FlexTimeActivity,
): string[] => [
  ...(createdByPerson ? [createdByPerson.hash] : []),
  ...(membershipLists(school).get(teacherListId)?.members ?? []),
];

/**
 * Returns a function that checks whether an activity is open to a student. In a district, one of
 * its teachers has to see the student, or nobody could take their attendance.
 */
export function isOpenTo(school: School, activity: FlexTimeActivity): (student: Person) => boolean {
  const teachers = teachersOf(school, activity).flatMap(hash => school.people.get(hash) ?? []);
  const sees = teachers.map(teacher => isVisibleTo(school, teacher));
  return student => !sees.length || sees.some(seesStudent => seesStudent(student));
}

/** Throws if a change would remove registrations of students whom the caller may not see. */
export function requireOwnStudents(
  school: School,
  caller: Person,
  registrations: Iterable<StoredRegistration>,
): void {
  const isVisible = isVisibleTo(school, caller);
  for (const { personHash } of registrations) {
    const student = school.people.get(personHash);
    if (!student || isVisible(student)) continue;
    throw new ConnectError('Students of other schools are registered', Code.FailedPrecondition);
  }
}
