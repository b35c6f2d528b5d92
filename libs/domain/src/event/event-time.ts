import { addDays } from 'date-fns/addDays';
import { startOfDay } from 'date-fns/startOfDay';
import { roundAfternoonToNextDay } from '../date/time-of-day.ts';

/** A date, or milliseconds since the epoch. Zero and a missing one mean that there is no such time. */
export type Instant = Date | number | bigint | null | undefined;

const HOUR = 3_600_000;

export function toInstant(instant: Instant): Date | undefined {
  const date = instant instanceof Date ? instant : new Date(Number(instant ?? 0));
  return date.getTime() ? date : undefined;
}

/** All-day events start at midnight where they were written, which is another time of day elsewhere. */
const nearestMidnight = (date: Date): Date => startOfDay(roundAfternoonToNextDay(date));

/** The first and the last day that an event covers. An event that ends at midnight ends on the day before. */
export function eventDays(
  start: Instant,
  end: Instant,
  allDay = false,
): { first: Date; last: Date } | undefined {
  const [from, until] = [toInstant(start), toInstant(end)];
  if (!from) return undefined;
  const first = allDay ? nearestMidnight(from) : startOfDay(from);
  if (!until || until <= from) return { first, last: first };
  const last = allDay ? addDays(nearestMidnight(until), -1) : startOfDay(until.getTime() - 1);
  return { first, last: last < first ? first : last };
}

export function hasEventEnded(start: Instant, end: Instant, now: Instant = Date.now()): boolean {
  const last = toInstant(end) ?? toInstant(start);
  return !!last && toInstant(now)! > last;
}

/**
 * Whether people can check in: from an hour before the start until the end. An event without an end
 * stays open.
 */
export function isEventHappening(start: Instant, end: Instant, now: Instant = Date.now()): boolean {
  const [from, until, present] = [toInstant(start), toInstant(end), toInstant(now)!];
  return !!from && present.getTime() > from.getTime() - HOUR && (!until || present < until);
}
