import { format, isSameDay } from 'date-fns';
import { type Instant, eventDays, toInstant } from '#domain/event/event-time.ts';

const ALL_DAY = 'All Day Event';

const timeForm = (date: Date) => format(date, 'h:mm a');
/** Omits the minutes of a full hour. */
const shortTimeForm = (date: Date) => format(date, date.getMinutes() ? 'h:mm a' : 'h a');
const dayForm = (date: Date, short: boolean) => format(date, short ? 'EEE, MMM d' : 'EEEE, MMM d');

export function eventTimeText(instant: Instant): string {
  const date = toInstant(instant);
  return date ? timeForm(date) : '';
}

/** Returns the day on which an event starts, with the time if it ends on another day. */
export function eventDayText(start: Instant, end: Instant, short = false, allDay = false): string {
  const [from, until] = [toInstant(start), toInstant(end)];
  if (!from || !until) return '';
  if (allDay) return dayForm(eventDays(from, until, true)!.first, short);
  const day = dayForm(from, short);
  return isSameDay(from, until) ? day : `${day} ${timeForm(from)}`;
}

/** Returns the text after the day: the times, or the end on another day. */
export function eventRangeText(
  start: Instant,
  end: Instant,
  short = false,
  allDay = false,
): string {
  const [from, until] = [toInstant(start), toInstant(end)];
  if (!from || !until) return '';
  if (allDay) {
    const { first, last } = eventDays(from, until, true)!;
    return isSameDay(first, last) ? ALL_DAY : `until ${dayForm(last, short)}`;
  }
  if (isSameDay(from, until)) return `${timeForm(from)} - ${timeForm(until)}`;
  return `until ${dayForm(until, short)} ${timeForm(until)}`;
}

/** Returns a text such as "Mar 4 3 PM  - 4:30 PM ". */
export const eventDateRangeText = (start: Instant, end: Instant): string =>
  rangeText(start, end, date => `${format(date, 'MMM d')} ${shortTimeForm(date)}`);

/** Returns a text such as "3 PM  - 4:30 PM ". */
export const eventTimeRangeText = (start: Instant, end: Instant): string =>
  rangeText(start, end, shortTimeForm);

function rangeText(start: Instant, end: Instant, startForm: (date: Date) => string): string {
  const [from, until] = [toInstant(start), toInstant(end)];
  if (!from) return '';
  const beginning = `${startForm(from)} `;
  if (!until) return beginning;
  return isSameDay(from, until)
    ? `${beginning} - ${shortTimeForm(until)} `
    : `${beginning} - ${format(until, 'MMM d')} ${timeForm(until)}`;
}

/**
 * Returns the text for an event's date badge: "MONDAY" for the pattern "EEEE", "DEC" for "MMM", and "10-14"
 * for "d".
 */
export function eventBadgeText(
  { startTimestamp, endTimestamp, allDay }: EventTimes,
  pattern: 'EEEE' | 'MMM' | 'd',
): string {
  const days = eventDays(startTimestamp, endTimestamp, allDay);
  if (!days) return '';
  const isRange = pattern === 'd' && !isSameDay(days.first, days.last);
  return (isRange ? [days.first, days.last] : [days.first])
    .map(day => format(day, pattern).toUpperCase())
    .join('-');
}

/** The times on an event's card, in milliseconds. */
export interface EventTimes {
  readonly startTimestamp: bigint;
  readonly endTimestamp: bigint;
  readonly allDay: boolean;
}
