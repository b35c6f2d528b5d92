/*
 * Converts between a moment and its distance from a start, given as an amount, a unit and a
 * direction. Both functions share the unit lengths in UNITS, so moments a whole number of minutes
 * away survive a round trip.
 */
import { addMilliseconds } from 'date-fns';
import { millisecondsInDay, millisecondsInHour, millisecondsInMinute } from 'date-fns/constants';

/** A time relative to another one, such as "2 hours before". A day always counts as 24 hours. */
export interface RelativeTime {
  /**
   * Null while the number field is empty; it counts as zero.
   */
  timeValue: number | null;
  timeUnit: RelativeTimeUnit;
  timeDirection: 'before' | 'after';
}

const UNITS = {
  days: millisecondsInDay,
  hours: millisecondsInHour,
  minutes: millisecondsInMinute,
} as const;
export type RelativeTimeUnit = keyof typeof UNITS;

export const DEFAULT_RELATIVE_TIME: RelativeTime = {
  timeValue: 1,
  timeUnit: 'hours',
  timeDirection: 'before',
};

export function fromRelativeTime(time: RelativeTime, start: Date): Date {
  const distance = (time.timeValue ?? 0) * UNITS[time.timeUnit];
  return addMilliseconds(start, time.timeDirection === 'before' ? -distance : distance);
}

/** Uses the largest unit that gives a whole number. */
export function toRelativeTime(moment: Date, start: Date): RelativeTime {
  const distance = moment.getTime() - start.getTime();
  // A distance of zero is told as "before".
  const timeDirection = distance > 0 ? 'after' : 'before';
  if (!distance) return { timeValue: 0, timeUnit: 'minutes', timeDirection };
  const isWhole = (unit: RelativeTimeUnit) => distance % UNITS[unit] === 0;
  // 48 hours become 2 days, while 49 hours stay hours. Minutes are the fallback, so 90 seconds are
  // rounded to 2 minutes.
  const timeUnit = (['days', 'hours'] as const).find(isWhole) ?? 'minutes';
  return { timeValue: Math.round(Math.abs(distance) / UNITS[timeUnit]), timeUnit, timeDirection };
}
