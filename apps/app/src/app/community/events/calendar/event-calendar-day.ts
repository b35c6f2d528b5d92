import { startOfDay } from 'date-fns';
import { eventDays } from '#domain/event/event-time.ts';
import type { CalendarEventDay } from '#generated/feed_event';

/** An event as the small calendar marks it. */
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

/** The classes of a day's marker. What the person takes part in counts most. */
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
