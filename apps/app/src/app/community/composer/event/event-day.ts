import { addDays, addHours, differenceInCalendarDays, startOfDay } from 'date-fns';
import { EventMessages } from './event-messages.ts';

/** One day of an event. An all-day one ends at the midnight after its last day. */
export interface EventDay {
  readonly allDay: boolean;
  readonly start: Date | null;
  readonly end: Date | null;
  /** The ID of a further day at the backend. Zero for a new day, and -1 for the first one. */
  readonly contentId: number;
}

export const NEW_DAY: EventDay = { allDay: false, start: null, end: null, contentId: 0 };

const midnightAfter = (date: Date) => startOfDay(addDays(date, 1));

/** Returns the date for the end field. For an all-day event, it is the last day. */
export const shownEnd = ({ allDay, end }: EventDay): Date | null =>
  allDay && end ? addDays(end, -1) : end;

/** Moves the end if it would be before the new start. On another date, it keeps its time. */
export function withStart(day: EventDay, picked: Date | null): EventDay {
  if (!picked) return { ...day, start: null };
  const start = day.allDay ? startOfDay(picked) : picked;
  if (day.end && start < day.end) return { ...day, start };
  if (day.allDay) return { ...day, start, end: midnightAfter(start) };
  const end = day.end && addDays(day.end, differenceInCalendarDays(start, day.end));
  return { ...day, start, end: end && end > start ? end : addHours(start, 1) };
}

export const withEnd = (day: EventDay, picked: Date | null): EventDay => ({
  ...day,
  end: picked && day.allDay ? midnightAfter(picked) : picked,
});

/**
 * A day that is no longer all-day keeps its date, and lasts an hour until the author changes that.
 */
export function withAllDay({ contentId, start, end }: EventDay, allDay: boolean): EventDay {
  if (!start) return { ...NEW_DAY, contentId, allDay };
  if (!allDay) return { contentId, allDay, start, end: addHours(start, 1) };
  return { contentId, allDay, start: startOfDay(start), end: midnightAfter(end ?? start) };
}

/** Returns the error of a day, considering the other days of the event. */
export function findDayError(day: EventDay, days: readonly EventDay[]): string | undefined {
  const { allDay, start, end } = day;
  if (!start || (!end && !allDay)) return EventMessages.DATES_MISSING;
  if (end && start >= end) return EventMessages.END_BEFORE_START;
  const isDouble = days.some(
    one =>
      one !== day &&
      one.start?.getTime() === start.getTime() &&
      one.end?.getTime() === end?.getTime(),
  );
  return isDouble ? EventMessages.DAYS_MATCH : undefined;
}
