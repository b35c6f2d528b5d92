import { Code, ConnectError } from '@connectrpc/connect';
import type { FlexTimeActivity, FlexTimePeriod } from '#generated/flex_time';
import type { StoredCheckin } from '../checkin/checkins.ts';
import { personDeleted } from '../people/people-events.ts';
import { type School, schoolData } from '../school.ts';
import { seedFlexTime } from './seed-flex-time.ts';

/** An activity in one period. Its number of seats comes from the activity. */
export interface StoredInstance {
  readonly id: number;
  readonly activityId: number;
  readonly periodId: number;
  readonly checkinReasonId: number;
  readonly createdBy: number;
}

export interface StoredRegistration {
  readonly id: number;
  readonly periodId: number;
  readonly instanceId: number;
  readonly personHash: string;
  readonly byHash: string;
  readonly date: Date;
  /** True for an assignment, which students can't cancel. */
  readonly cannotUnregister: boolean;
  readonly checkin?: Pick<StoredCheckin, 'time' | 'isTardy' | 'note'>;
}

export interface FlexStore {
  /** The messages without the fields that views add: names, lists and pictures. */
  readonly activities: Map<number, FlexTimeActivity>;
  /** The archived activities. They stay in `activities`, because past periods still show them. */
  readonly archivedIds: Set<number>;
  readonly deletedIds: Set<number>;
  /** The messages without their activities. */
  readonly periods: Map<number, FlexTimePeriod>;
  readonly instances: Map<number, StoredInstance>;
  /** The registrations by period and person. Each person has at most one in a period. */
  readonly registrations: Map<number, Map<string, StoredRegistration>>;
  /** Activities, periods, instances and registrations share one sequence of IDs. */
  lastId: number;
}

export const flexStore = schoolData((school): FlexStore => seedFlexTime(school));

export const registrationsIn = (school: School, periodId: number) => {
  const { registrations } = flexStore(school);
  const inPeriod = registrations.get(periodId) ?? new Map<string, StoredRegistration>();
  registrations.set(periodId, inPeriod);
  return inPeriod;
};

export const registrationsFor = (
  school: School,
  { id, periodId }: StoredInstance,
): StoredRegistration[] =>
  [...registrationsIn(school, periodId).values()].filter(({ instanceId }) => instanceId === id);

/** Returns the record with this ID. Throws if there is none. */
export function require<T>(records: ReadonlyMap<number, T>, id: number, noun: string): T {
  const record = records.get(id);
  if (!record) throw new ConnectError(`There is no such ${noun}`, Code.NotFound);
  return record;
}

personDeleted.on((school, { hash }) => {
  for (const inPeriod of flexStore(school).registrations.values()) inPeriod.delete(hash);
});
