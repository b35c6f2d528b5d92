import { startOfDay } from 'date-fns';
import { eventDays } from '#domain/event/event-time.ts';
import type { CalendarEventDay } from '#generated/feed_event';

/** The data about an event that the small calendar needs. */
export interface EventCalendarDay {
  readonly first: Date;
  readonly last: Date;
  readonly going: boolean;
  readonly checkedIn: boolean;
}

export const toEventCalendarDays = (events: readonly CalendarEventDay[]): EventCalendarDay[] =>
  events.flatMap(({ date, endDate, going, checkedIn }) => {
    const days = eventDays(date, endDate);
    return days ? { ...days, going, checkedIn } : [];
  });

/**
 * Returns the CSS classes for a day's marker. Events in which the person takes part have priority.
 */
export function dayClasses(
  day: Date,
  events: readonly EventCalendarDay[],
  today: Date = startOfDay(new Date()),
): string {
  const own = events.filter(({ first, last }) => first <= day && day <= last);
  return [
    own.length && 'selected',
    own.some(({ going }) => going) && 'going',
    own.some(({ checkedIn }) => checkedIn) && 'checked-in',
    day < today && 'past',
    day.getTime() === today.getTime() && 'today',
  ]
    .filter(Boolean)
    .join(' ');
}
