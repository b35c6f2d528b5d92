import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { GetStatsForStudentResponse } from '#generated/sorla_manager';
import type { Person, School } from '../school.ts';
import { dormantEvents, isDormant } from './dormant-events.ts';

/** An event that the statistics count. */
export interface CountedEvent {
  readonly time: Date;
  /** The person to whom it belongs. Undefined for a team, whose events everybody may see. */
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

/**
 * Registers a counter. Call it at the top level of a file. The statistics filter its events by date
 * and person.
 */
export function defineCounter(
  name: CounterName,
  eventsOf: (school: School) => readonly CountedEvent[],
): void {
  counters.set(name, eventsOf);
}

/** Registers a figure for the dashboards of students. */
export function defineStudentCounter(
  name: StudentCounterName,
  count: (school: School, student: Person) => number,
): void {
  studentCounters.set(name, count);
}

export function countedEvents(name: CounterName, school: School): readonly CountedEvent[] {
  // Sign-ins don't need seeded records.
  if (isDormant(school) && !name.startsWith('active')) return dormantEvents(name, school);
  return counters.get(name)?.(school) ?? [];
}

export const studentCounts = (school: School, student: Person) =>
  Object.fromEntries([...studentCounters].map(([name, count]) => [name, count(school, student)]));
