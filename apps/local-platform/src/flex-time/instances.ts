import { periodStart } from '#domain/flex-time/flex-period.ts';
import { dayNumber } from '#domain/schedule/term-dates.ts';
import type { DateTime } from '#generated/common';
import type { FlexTimePeriod } from '#generated/flex_time';
import { mayViewPagesOf } from '../people/visible-people.ts';
import type { Person, School } from '../school.ts';
import { deleteActivityReason, reasonIdOf, saveActivityReason } from './activity-reason.ts';
import { type StoredInstance, flexStore, registrationsIn } from './flex-store.ts';
import { teachersOf } from './own-students.ts';
import { dismissPeople } from './place-people.ts';

interface Range {
  readonly startDate?: DateTime | undefined;
  readonly endDate?: DateTime | undefined;
}

/** Returns the periods on these days in their order. A missing start or end date sets no limit. */
export function periodsIn(school: School, { startDate, endDate }: Range): FlexTimePeriod[] {
  const first = startDate ? dayNumber(startDate) : -Infinity;
  const last = endDate ? dayNumber(endDate) : Infinity;
  return [...flexStore(school).periods.values()]
    .filter(({ date }) => first <= dayNumber(date!) && dayNumber(date!) <= last)
    .sort((a, b) => +periodStart(a) - +periodStart(b) || a.id - b.id);
}

/** Creates the instance and its check-in reason. */
export function offerActivity(
  school: School,
  { activityId, periodId, createdBy }: Omit<StoredInstance, 'id' | 'checkinReasonId'>,
): StoredInstance {
  const store = flexStore(school);
  const id = ++store.lastId;
  const instance = { id, activityId, periodId, createdBy, checkinReasonId: reasonIdOf(id) };
  saveActivityReason(school, instance.checkinReasonId, store.activities.get(activityId)!);
  store.instances.set(id, instance);
  return instance;
}

export function cancelInstance(school: School, instance: StoredInstance, byHash: string): void {
  dismissPeople(school, instance, byHash);
  deleteActivityReason(school, instance.checkinReasonId);
  flexStore(school).instances.delete(instance.id);
}

/**
 * Returns a function that checks whether these people teach or attend an activity. Only the people
 * themselves and staff who may see them learn where somebody is registered.
 */
export function concerns(school: School, caller: Person, hashes: readonly string[]) {
  const { activities } = flexStore(school);
  if (!hashes.length) return () => true;
  const students = hashes.filter(hash => mayViewPagesOf(school, caller, hash));
  return ({ id, activityId, periodId }: StoredInstance): boolean => {
    const teachers = teachersOf(school, activities.get(activityId)!);
    const inPeriod = registrationsIn(school, periodId);
    return (
      hashes.some(hash => teachers.includes(hash)) ||
      students.some(hash => inPeriod.get(hash)?.instanceId === id)
    );
  };
}
