import { format, set } from 'date-fns';

/** A moment as a form shows it, in a date field and a time field. */
export interface MomentDraft {
  date: Date | null;
  time: string;
  /** The moment that the form began with. */
  readonly stored: Date | null;
}

export const toMomentDraft = (moment: Date | undefined): MomentDraft => ({
  date: moment ?? null,
  time: moment ? format(moment, 'HH:mm') : '',
  stored: moment ?? null,
});

/** A time that nobody changed keeps its seconds, or what took less than a minute could not be saved. */
export function joinMoment({ date, time, stored }: MomentDraft): Date | undefined {
  if (!date || !time) return undefined;
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  const isUnchanged = !!stored && time === format(stored, 'HH:mm');
  const seconds = isUnchanged ? stored.getSeconds() : 0;
  return set(date, { hours, minutes, seconds, milliseconds: 0 });
}
