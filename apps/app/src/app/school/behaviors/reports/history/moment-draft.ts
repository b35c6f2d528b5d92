import { format, set } from 'date-fns';
import { fromDateTime, toDateTime } from '#domain/date';
import type { DateTime } from '#generated/common';

/** A moment as a form shows it, in a date field and a time field. */
export interface MomentDraft {
  date: Date | null;
  time: string;
}

export function toMomentDraft(moment: Date | DateTime | undefined): MomentDraft {
  const date = !moment || moment instanceof Date ? moment : fromDateTime(moment);
  return { date: date ?? null, time: date ? format(date, 'HH:mm') : '' };
}

/** The date keeps its seconds, so that an untouched moment is saved as it was. */
export function joinMoment({ date, time }: MomentDraft): Date | undefined {
  const [hours = 0, minutes = 0] = time.split(':').map(Number);
  return date && time ? set(date, { hours, minutes }) : undefined;
}

/** No moment travels as the epoch. */
export const toWireMoment = (draft: MomentDraft) => toDateTime(joinMoment(draft) ?? new Date(0));
