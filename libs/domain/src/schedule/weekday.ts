import type { ValueOf } from '../type/value-of.ts';

/** The days as they are stored, in the order of `Date.getDay()`. */
export const Weekday = {
  SUNDAY: 'Sunday',
  MONDAY: 'Monday',
  TUESDAY: 'Tuesday',
  WEDNESDAY: 'Wednesday',
  THURSDAY: 'Thursday',
  FRIDAY: 'Friday',
  SATURDAY: 'Saturday',
} as const;
export type Weekday = ValueOf<typeof Weekday>;

export const WEEKDAYS: readonly Weekday[] = Object.values(Weekday);
