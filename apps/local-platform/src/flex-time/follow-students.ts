import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import { isStudent } from '../checkin/checkins.ts';
import { clock } from '../clock.ts';
import { personArchived, personMoved, personRoleChanged } from '../people/people-events.ts';
import type { Person, School } from '../school.ts';
import { flexStore, registrationsIn } from './flex-store.ts';
import { isOpenTo } from './own-students.ts';
import { removePeople } from './place-people.ts';

/**
 * Removes a person from coming activities that they can't attend any more. Nobody could remove them
 * later, because teachers only find active students of their own school.
 */
function leaveActivities(school: School, person: Person): void {
  const { activities, instances, periods } = flexStore(school);
  const now = clock.now();
  for (const period of periods.values()) {
    const registration = registrationsIn(school, period.id).get(person.hash);
    if (!registration || registration.checkin || hasPeriodEnded(period, now)) continue;
    const instance = instances.get(registration.instanceId)!;
    const mayAttend =
      isStudent(person) &&
      !person.isArchived &&
      isOpenTo(school, activities.get(instance.activityId)!)(person);
    if (!mayAttend) removePeople(school, instance, [person.hash], '');
  }
}

personArchived.on(leaveActivities);
personRoleChanged.on((school, { after }) => leaveActivities(school, after));
personMoved.on((school, { after }) => leaveActivities(school, after));
