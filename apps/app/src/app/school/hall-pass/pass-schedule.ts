import { type SchemaPath, required, validate } from '@angular/forms/signals';
import { addHours, format, parse, startOfDay, startOfMinute } from 'date-fns';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { HallPassAssignLabels as Labels } from './assign/hall-pass-assign-labels.ts';

/** The part of a form that schedules a pass for later. */
export interface PassSchedule {
  readonly isScheduled: boolean;
  readonly date: Date | null;
  /** As "14:05". */
  readonly time: string;
}

/** Undefined for a pass that starts now, and while the start is incomplete. */
export const scheduledStart = ({ isScheduled, date, time }: PassSchedule): Date | undefined =>
  isScheduled && date && time ? parse(time, 'HH:mm', date) : undefined;

/** The start that is offered: an hour from now. */
export function suggestedStart(): Pick<PassSchedule, 'date' | 'time'> {
  const start = addHours(new Date(), 1);
  return { date: startOfDay(start), time: format(start, 'HH:mm') };
}

/** A scheduled pass needs a start that is still to come. Call it in an injection context. */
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
