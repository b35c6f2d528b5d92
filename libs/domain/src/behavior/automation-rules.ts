import { addDays } from 'date-fns/addDays';
import { addMonths } from 'date-fns/addMonths';
import { nextSunday } from 'date-fns/nextSunday';
import { parseISO } from 'date-fns/parseISO';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfMonth } from 'date-fns/startOfMonth';
import type { AutomationAction, AutomationAutoReset } from '#generated/automation';
import type { ValueOf } from '../type/value-of.ts';

export const AutoResetFrequency = {
  MONTHLY: 'MONTHLY',
  DAILY: 'DAILY',
  WEEKLY: 'WEEKLY',
  CUSTOM: 'CUSTOM',
} as const;
export type AutoResetFrequency = ValueOf<typeof AutoResetFrequency>;

type Step = Pick<AutomationAction, 'threshold' | 'repeatStep' | 'repeatEvery' | 'AFTER'>;

/** How often a step fires in all, and how many behaviors lie between two firings. */
export function repetitionOf({ repeatStep, repeatEvery, AFTER }: Step) {
  const every = repeatStep ? (repeatEvery?.value ?? 0) : 0;
  return every > 0
    ? { every, occurrences: AFTER.value?.value ?? Infinity }
    : { every: 1, occurrences: 1 };
}

/** Whether the step fires when a student's counter reaches this count. */
export function stepFiresAt(step: Step, count: number): boolean {
  const { every, occurrences } = repetitionOf(step);
  const earlierFirings = (count - step.threshold) / every;
  return Number.isInteger(earlierFirings) && earlierFirings >= 0 && earlierFirings < occurrences;
}

/** Whether an entry of a reset schedule falls after `since`, up to and including `now`. */
export function resetsBetween(
  { frequency, date, time }: Pick<AutomationAutoReset, 'frequency' | 'date' | 'time'>,
  since: Date,
  now: Date,
): boolean {
  const nextResets: Record<string, Date> = {
    DAILY: addDays(startOfDay(since), 1),
    WEEKLY: nextSunday(startOfDay(since)),
    MONTHLY: addMonths(startOfMonth(since), 1),
    CUSTOM: parseISO(`${date}T${time || '00:00'}`),
  };
  const next = nextResets[frequency];
  return !!next && next > since && next <= now;
}
