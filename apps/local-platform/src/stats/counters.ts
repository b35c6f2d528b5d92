import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { GetStatsForStudentResponse } from '#generated/sorla_manager';
import type { Person, School } from '../school.ts';
import { dormantEvents, isDormant } from './dormant-events.ts';

/** Something that happened and that the statistics count. */
export interface CountedEvent {
  readonly time: Date;
  /** The person whom it is about. Absent for a team, which everybody may see. */
  readonly personHash?: string | undefined;
  /** Defaults to 1. */
  readonly amount?: number;
}

export type CounterName =
  | 'activeUserCount'
  | 'activeStudentCount'
  | 'automatedConsequenceCount'
  | 'behaviorCount'
  | 'checkinCount'
  | 'eventCheckinCount'
  | 'flexCheckinCount'
  | 'flexRegistrationCount'
  | 'hallPassCount'
  | 'hallPassDeniedCount'
  | 'pointCount'
  | 'postCount';
type StudentCounterName = keyof PlainMessage<GetStatsForStudentResponse>;

const counters = new Map<CounterName, (school: School) => readonly CountedEvent[]>();
const studentCounters = new Map<StudentCounterName, (school: School, student: Person) => number>();

/** Call this at the top level of a topic's file. The statistics filter the events by date and person. */
export function defineCounter(
  name: CounterName,
  eventsOf: (school: School) => readonly CountedEvent[],
): void {
  counters.set(name, eventsOf);
}

/** Registers one of the figures on a student's dashboard. */
export function defineStudentCounter(
  name: StudentCounterName,
  count: (school: School, student: Person) => number,
): void {
  studentCounters.set(name, count);
}

export function countedEvents(name: CounterName, school: School): readonly CountedEvent[] {
  // Sign-ins need no seeded history.
  if (isDormant(school) && !name.startsWith('active')) return dormantEvents(name, school);
  return counters.get(name)?.(school) ?? [];
}

export const studentCounts = (school: School, student: Person) =>
  Object.fromEntries([...studentCounters].map(([name, count]) => [name, count(school, student)]));
