import { format, set } from 'date-fns';

/** A date and time in a form with two fields. */
export interface MomentDraft {
  date: Date | null;
  time: string;
  /** The initial value of the form. */
  readonly stored: Date | null;
}

export const toMomentDraft = (moment: Date | undefined): MomentDraft => ({
  date: moment ?? null,
  time: moment ? format(moment, 'HH:mm') : '',
  stored: moment ?? null,
});

/**
 * If the time wasn't changed, keeps its seconds. Otherwise something that took less than a minute
 * would end when it starts, and could not be saved.
 */
export function joinMoment({ date, time, stored }: MomentDraft): Date | undefined {
  if (!date || !time) return undefined;
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  const isUnchanged = !!stored && time === format(stored, 'HH:mm');
  const seconds = isUnchanged ? stored.getSeconds() : 0;
  return set(date, { hours, minutes, seconds, milliseconds: 0 });
}
