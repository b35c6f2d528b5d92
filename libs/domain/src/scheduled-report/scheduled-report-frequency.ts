import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import { subMinutes } from 'date-fns/subMinutes';
import type { ValueOf } from '../type/value-of.ts';

export const ScheduledReportFrequency = {
  Daily: 1,
  Weekly: 2,
  /** Once in each period of the chosen bell schedules. */
  Periodic: 3,
} as const;
export type ScheduledReportFrequency = ValueOf<typeof ScheduledReportFrequency>;

/**
 * The time that a run covers. A report per period is sent `wait` minutes after its period has
 * begun, and covers the time since then.
 */
export function reportWindow(frequency: number, end: Date, wait = 0): { start: Date; end: Date } {
  switch (frequency) {
    case ScheduledReportFrequency.Periodic:
      return { start: subMinutes(end, wait), end };
    case ScheduledReportFrequency.Weekly:
      return { start: startOfDay(subDays(end, 6)), end };
    default:
      return { start: startOfDay(end), end };
  }
}
