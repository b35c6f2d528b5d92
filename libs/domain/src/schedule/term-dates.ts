import type { Term } from '#generated/term';
import { fromDate, toDate } from '../date/proto-date-converters.ts';

type TermDates = Pick<Term, 'startDate' | 'endDate'>;

/** Orders calendar days without turning them into instants. */
export const dayNumber = ({ year, month, day }: Parameters<typeof fromDate>[0]): number =>
  year * 10_000 + month * 100 + day;

/** Both ends count. A term without dates contains no day. */
export function termContains({ startDate, endDate }: TermDates, date: Date): boolean {
  const day = dayNumber(toDate(date));
  return !!startDate && !!endDate && dayNumber(startDate) <= day && day <= dayNumber(endDate);
}

/** True if the terms share a day, even if it is only the last of one and the first of the other. */
export function termsOverlap(a: TermDates, b: TermDates): boolean {
  if (!a.startDate || !b.startDate) return false;
  return termContains(a, fromDate(b.startDate)) || termContains(b, fromDate(a.startDate));
}

/** Terms that were made by hand have no status. */
export const isSyncedTerm = ({ status }: Pick<Term, 'status'>): boolean => status !== '';
