import { endOfDay, startOfDay } from 'date-fns';
import type { FilterObject } from '#wire/live-list/to-stream-filter.ts';

const instant = (date: Date) => ({ value: { uint64Value: BigInt(date.getTime()) } });

/** Returns the filter for events that take place at any time on that day. @public */
export const getStartedAndCurrentDayFilter = (date: Date): FilterObject => ({
  'shortEventCard.endTimestamp': { op: { case: 'gteValue', value: instant(startOfDay(date)) } },
  'shortEventCard.startTimestamp': { op: { case: 'lteValue', value: instant(endOfDay(date)) } },
});
