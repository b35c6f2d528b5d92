import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import { isStudent } from '../checkin/checkins.ts';
import { clock } from '../clock.ts';
import { personArchived, personMoved, personRoleChanged } from '../people/people-events.ts';
import type { Person, School } from '../school.ts';
import { type StoredInstance, flexStore, registrationsFor, registrationsIn } from './flex-store.ts';
import { isOpenTo, teachersOf } from './own-students.ts';
import { removePeople } from './place-people.ts';

/**
 * Removes these students from an activity that they can't attend any more. Nobody could remove them
 * later, because teachers only find active students of their own school.
 */
function releaseStudents(school: School, instance: StoredInstance, students: readonly string[]) {
  const { activities } = flexStore(school);
  const isOpen = isOpenTo(school, activities.get(instance.activityId)!);
  const leaving = students.filter(hash => {
    const student = school.people.get(hash);
    const mayAttend = student && isStudent(student) && !student.isArchived && isOpen(student);
    return !mayAttend && !registrationsIn(school, instance.periodId).get(hash)?.checkin;
  });
  if (leaving.length) removePeople(school, instance, leaving, '');
}

const comingPeriods = (school: School) =>
  [...flexStore(school).periods.values()].filter(period => !hasPeriodEnded(period, clock.now()));

/** After a student has changed. */
function leaveActivities(school: School, { hash }: Person): void {
  for (const { id } of comingPeriods(school)) {
    const registration = registrationsIn(school, id).get(hash);
    const instance = flexStore(school).instances.get(registration?.instanceId ?? 0);
    if (instance) releaseStudents(school, instance, [hash]);
  }
}

/** After a teacher has moved, who may be the only one who saw some of their students. */
function leaveTeacher(school: School, { hash }: Person): void {
  const { activities, instances } = flexStore(school);
  const coming = new Set(comingPeriods(school).map(({ id }) => id));
  for (const instance of instances.values()) {
    if (!coming.has(instance.periodId)) continue;
    if (!teachersOf(school, activities.get(instance.activityId)!).includes(hash)) continue;
    const registered = registrationsFor(school, instance).map(({ personHash }) => personHash);
    releaseStudents(school, instance, registered);
  }
}

personArchived.on(leaveActivities);
for (const event of [personRoleChanged, personMoved]) {
  event.on((school, { after }) => {
    leaveActivities(school, after);
    leaveTeacher(school, after);
  });
}
