import { endOfDay, startOfDay } from 'date-fns';
import type { FilterObject } from '#wire/live-list/to-stream-filter.ts';

const instant = (date: Date) => ({ value: { uint64Value: BigInt(date.getTime()) } });

/** The filter of a content list for the events that are on at some time of that day. */
export const getStartedAndCurrentDayFilter = (date: Date): FilterObject => ({
  'shortEventCard.endTimestamp': { op: { case: 'gteValue', value: instant(startOfDay(date)) } },
  'shortEventCard.startTimestamp': { op: { case: 'lteValue', value: instant(endOfDay(date)) } },
});
