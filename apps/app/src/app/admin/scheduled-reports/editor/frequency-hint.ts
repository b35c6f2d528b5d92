import { addDays } from 'date-fns';
import { formatTimeOfDay } from '#domain/date/time-of-day.ts';
import { WEEKDAYS, type Weekday } from '#domain/schedule/weekday.ts';
import {
  ScheduledReportFrequency,
  reportWindow,
} from '#domain/scheduled-report/scheduled-report-frequency.ts';
import { ReportsEditMessages as Messages } from './reports-edit-messages.ts';

const SUNDAY = new Date(2026, 0, 4);

/**
 * Describes the period that a daily or weekly report covers. Empty while the time or the day is
 * missing.
 */
export function frequencyHint(frequency: number, day: Weekday | undefined, time: string): string {
  const until = formatTimeOfDay(time);
  if (!until) return '';
  if (frequency !== ScheduledReportFrequency.Weekly) return Messages.HINT_DAILY(until);
  if (!day) return '';
  const { start } = reportWindow(frequency, addDays(SUNDAY, WEEKDAYS.indexOf(day)));
  return Messages.HINT_WEEKLY(WEEKDAYS[start.getDay()]!, day, until);
}
