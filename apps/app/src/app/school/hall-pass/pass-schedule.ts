import { type SchemaPath, required, validate } from '@angular/forms/signals';
import { addHours, format, parse, startOfDay, startOfMinute } from 'date-fns';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { HallPassAssignLabels as Labels } from './assign/hall-pass-assign-labels.ts';

/** The fields of a form that schedule a pass for later. */
export interface PassSchedule {
  readonly isScheduled: boolean;
  readonly date: Date | null;
  /** As "14:05". */
  readonly time: string;
}

/**
 * Returns the start time. Undefined for a pass that starts now, and while the fields are
 * incomplete.
 */
export const scheduledStart = ({ isScheduled, date, time }: PassSchedule): Date | undefined =>
  isScheduled && date && time ? parse(time, 'HH:mm', date) : undefined;

/** Returns the suggested start, an hour from now. */
export function suggestedStart(): Pick<PassSchedule, 'date' | 'time'> {
  const start = addHours(new Date(), 1);
  return { date: startOfDay(start), time: format(start, 'HH:mm') };
}

/** Requires a start in the future for a scheduled pass. Call it in an injection context. */
export function requireStart(
  path: { readonly date: SchemaPath<Date | null>; readonly time: SchemaPath<string> },
  schedule: () => PassSchedule,
): void {
  const now = injectNow(MINUTE);
  const when = () => schedule().isScheduled;
  required(path.date, { when, message: Labels.SCHEDULE_DATE_ERROR });
  required(path.time, { when, message: Labels.SCHEDULE_TIME_ERROR });
  validate(path.time, () =>
    Number(scheduledStart(schedule())) < Number(startOfMinute(now()))
      ? { kind: 'invalidDateTimeInPast', message: Labels.SCHEDULE_PAST_ERROR }
      : undefined,
  );
}
