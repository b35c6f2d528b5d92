import { startOfDay } from 'date-fns/startOfDay';
import { subDays } from 'date-fns/subDays';
import type { ValueOf } from '../type/value-of.ts';

export const ScheduledReportFrequency = {
  Daily: 1,
  Weekly: 2,
  /** Once in each period of the chosen bell schedules. */
  Periodic: 3,
} as const;
export type ScheduledReportFrequency = ValueOf<typeof ScheduledReportFrequency>;

/**
 * The time that a run covers. A report per period begins where its previous run ended, so that each
 * late arrival is in one file. Its first run covers the day so far.
 */
export function reportWindow(
  frequency: number,
  end: Date,
  previousRun = startOfDay(end),
): { start: Date; end: Date } {
  switch (frequency) {
    case ScheduledReportFrequency.Periodic:
      return { start: previousRun, end };
    case ScheduledReportFrequency.Weekly:
      return { start: startOfDay(subDays(end, 6)), end };
    default:
      return { start: startOfDay(end), end };
  }
}
