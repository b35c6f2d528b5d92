/*
 * Turns event records into items for the schedule and prepares them for display. `toScheduleItems`
 * converts the records, `withDefaults` fills in what an item lacks, and `itemsByDay` spreads the
 * items over the visible days. The functions keep no state and leave the items they receive
 * unchanged.
 */
import { eachDayOfInterval, format } from 'date-fns';
import { eventDays } from '#domain/event/event-time.ts';
import { getEventCategoryColor } from '#domain/event/event-category.ts';
import { EventCardsMessages } from '../cards/event-cards-messages.ts';
import { CalendarMessages } from './calendar-messages.ts';
import type { CalendarEventRecord } from './events-stream-service.ts';

export interface CalendarItemDate {
  readonly start: Date;
  readonly end?: Date | undefined;
  readonly allDay?: boolean;
}

export interface CalendarScheduleItem {
  /** The event's context hash. */
  readonly key: string;
  readonly title?: string;
  readonly description?: string;
  /** Defaults to one of the palette. */
  readonly color?: string;
  readonly date: CalendarItemDate;
}

const PALETTE = ['#ce4d4d', '#4d57ce', '#4dc4ce', '#ce4d92', '#8ece4d', '#ceb54d'];

/** Adds the default values of an item for the calendar. `index` is its position in the list. */
export function withDefaults(
  { title = '', description = '', ...item }: CalendarScheduleItem,
  index: number,
): Required<CalendarScheduleItem> {
  // The item's own color is spread over the one from the palette and wins. Without one, the item
  // at index 4 that starts on a Friday (5) gets color 9 % 6 = 3. The text for missing content
  // appears only if both title and description are empty.
  return {
    color: PALETTE[(index + item.date.start.getDay()) % PALETTE.length]!,
    ...item,
    title,
    description: description || (title ? '' : CalendarMessages.NO_TEXT),
  };
}

/**
 * Events without a start are dropped, because they can't be placed on a day.
 */
export const toScheduleItems = (events: readonly CalendarEventRecord[]): CalendarScheduleItem[] =>
  events.flatMap(({ contentContext, title, start, end, allDay, shortCard }) =>
    start
      ? {
          key: contentContext,
          title,
          description: shortCard.cancelled ? EventCardsMessages.CANCELLED_TAG : '',
          color: getEventCategoryColor(shortCard.category),
          date: { start, end: end ?? undefined, allDay },
        }
      : [],
  );

/** Returns a text such as "9:00 am - 10:30 am". */
export function getEventDisplayTime({ start, end, allDay }: CalendarItemDate): string {
  if (allDay) return CalendarMessages.ALL_DAY;
  // Without an end, only the start remains, such as "9:00 am", with no dash.
  return [start, end].flatMap(time => (time ? format(time, 'h:mm aaa') : [])).join(' - ');
}

/** Groups the items by day. An event of several days appears on each of them. */
export function itemsByDay<Item extends CalendarScheduleItem>(
  items: readonly Item[],
  days: readonly Date[],
): ReadonlyMap<number, readonly Item[]> {
  // Each day gets a list, even an empty one. The days must be local midnights in ascending order,
  // and at least one, because they serve as keys and as limits.
  const byDay = new Map(days.map(day => [day.getTime(), [] as Item[]]));
  const [firstShown, lastShown] = [days[0]!, days.at(-1)!];
  for (const item of items) {
    const { start, end, allDay } = item.date;
    const { first, last } = eventDays(start, end, allDay)!;
    // Cuts the event to the visible days. If May 10 to 16 are shown, an event from May 8 to 12
    // covers May 10 to 12. One from May 2 to 3 would run from May 10 back to May 3, so it is
    // skipped.
    const from = first < firstShown ? firstShown : first;
    const until = last > lastShown ? lastShown : last;
    if (from > until) continue;
    for (const day of eachDayOfInterval({ start: from, end: until })) {
      // Days between the limits can be absent from the map, such as hidden weekends, and are
      // passed over.
      byDay.get(day.getTime())?.push(item);
    }
  }
  return byDay;
}
