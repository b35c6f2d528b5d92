import type { ValueOf } from '#domain/type';

/** The days as they are stored. */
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
