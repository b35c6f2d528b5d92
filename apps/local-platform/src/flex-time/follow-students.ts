import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import { isStudent } from '../checkin/checkins.ts';
import { clock } from '../clock.ts';
import { personArchived, personMoved, personRoleChanged } from '../people/people-events.ts';
import type { Person, School } from '../school.ts';
import { type StoredRegistration, flexStore, registrationsIn } from './flex-store.ts';
import { isOpenTo } from './own-students.ts';
import { removePeople } from './place-people.ts';

/**
 * Removes a person from an activity that they can't attend any more. Nobody could remove them later,
 * because teachers only find active students of their own school.
 */
function leaveUnlessAllowed(school: School, { instanceId, personHash }: StoredRegistration): void {
  const { activities, instances } = flexStore(school);
  const instance = instances.get(instanceId)!;
  const person = school.people.get(personHash);
  const mayAttend =
    person &&
    isStudent(person) &&
    !person.isArchived &&
    isOpenTo(school, activities.get(instance.activityId)!)(person);
  if (!mayAttend) removePeople(school, instance, [personHash], '');
}

function leaveActivities(school: School, person: Person): void {
  const now = clock.now();
  for (const period of flexStore(school).periods.values()) {
    const registration = registrationsIn(school, period.id).get(person.hash);
    if (!registration || registration.checkin || hasPeriodEnded(period, now)) continue;
    leaveUnlessAllowed(school, registration);
  }
}

/** Call it when a period was moved. It may have been over when some of its students left. */
export function checkRegistrations(school: School, periodId: number): void {
  for (const registration of [...registrationsIn(school, periodId).values()]) {
    leaveUnlessAllowed(school, registration);
  }
}

personArchived.on(leaveActivities);
personRoleChanged.on((school, { after }) => leaveActivities(school, after));
personMoved.on((school, { after }) => leaveActivities(school, after));
