import { hasEventEnded } from '#domain/event/event-time.ts';
import { clock } from '../clock.ts';
import type { Person, School } from '../school.ts';
import type { Attendance } from './attendance.ts';
import { type EventData, timesOf } from './event-data.ts';

export interface EventGuest {
  readonly person: Person;
  readonly attendance: Attendance;
}

/**
 * Returns the people who count at an event, for all of its lists and totals. Archived people count
 * only at events that are over.
 */
export function guestsOf(
  school: School,
  { info, people }: EventData,
  test: (attendance: Attendance) => boolean,
): EventGuest[] {
  const { start, end } = timesOf(info);
  const isOver = hasEventEnded(start, end, clock.now());
  return [...people].flatMap(([hash, attendance]) => {
    const person = school.people.get(hash);
    return person && (isOver || !person.isArchived) && test(attendance)
      ? { person, attendance }
      : [];
  });
}

export const countGuests = (...args: Parameters<typeof guestsOf>): number =>
  guestsOf(...args).length;
