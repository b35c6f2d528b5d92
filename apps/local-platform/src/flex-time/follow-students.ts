import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import { isStudent } from '../checkin/checkins.ts';
import { clock } from '../clock.ts';
import { personArchived, personMoved, personRoleChanged } from '../people/people-events.ts';
import type { Person, School } from '../school.ts';
import { type StoredRegistration, flexStore, registrationsIn } from './flex-store.ts';
import { isOpenTo, teachersOf } from './own-students.ts';
import { removePeople } from './place-people.ts';

/**
 * Removes a person from an activity that they can't attend any more. Nobody could remove them later,
 * because teachers only find active students of their own school. Those who have attended it stay.
 */
function leaveUnlessAllowed(school: School, registration: StoredRegistration): void {
  const { instanceId, personHash, checkin } = registration;
  if (checkin) return;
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

/** Checks the coming registrations that a change of this person affects. */
function followPerson(school: School, person: Person): void {
  const { hash } = person;
  const { activities, instances, periods } = flexStore(school);
  const isTaught = ({ instanceId }: StoredRegistration) =>
    teachersOf(school, activities.get(instances.get(instanceId)!.activityId)!).includes(hash);
  const now = clock.now();
  for (const period of periods.values()) {
    if (hasPeriodEnded(period, now)) continue;
    const registrations = registrationsIn(school, period.id);
    // A teacher who has moved may be the only one who saw some of their students.
    const taught = isStudent(person) ? [] : [...registrations.values()].filter(isTaught);
    for (const one of [...taught, registrations.get(hash)])
      if (one) leaveUnlessAllowed(school, one);
  }
}

/** Call it when a period was moved. It may have been over when some of its students left. */
export function checkRegistrations(school: School, periodId: number): void {
  for (const registration of [...registrationsIn(school, periodId).values()]) {
    leaveUnlessAllowed(school, registration);
  }
}

personArchived.on(followPerson);
personRoleChanged.on((school, { after }) => followPerson(school, after));
personMoved.on((school, { after }) => followPerson(school, after));
