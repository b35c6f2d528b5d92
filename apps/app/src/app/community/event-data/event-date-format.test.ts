import { afterEach, expect, it, vi } from 'vitest';
import { hasEventEnded, isEventHappening } from '#domain/event/event-time.ts';
import { getStartedAndCurrentDayFilter } from './day-filter.ts';
import {
  eventBadgeText,
  eventDateRangeText,
  eventDayText,
  eventRangeText,
  eventTimeRangeText,
  eventTimeText,
} from './event-date-format.ts';

const at = (day: number, hour = 0, minute = 0, month = 2, year = 2025) =>
  new Date(year, month, day, hour, minute);

afterEach(() => vi.unstubAllEnvs());

// prettier-ignore
it.each([
  [eventTimeText(0), ''],
  [eventTimeText(at(4, 12)), '12:00 PM'],
  [eventTimeText(at(4, 0, 7).getTime()), '12:07 AM'],
  [eventDayText(at(4, 15), undefined), ''],
  [eventDayText(at(4, 15), at(4, 16)), 'Tuesday, Mar 4'],
  [eventDayText(at(4, 15, 5), at(5, 16), true), 'Tue, Mar 4 3:05 PM'],
  [eventDayText(at(4), at(5), false, true), 'Tuesday, Mar 4'],
  [eventRangeText(at(4, 15, 5), at(4, 16)), '3:05 PM - 4:00 PM'],
  [eventRangeText(at(4), at(5), false, true), 'All Day Event'],
  [eventRangeText(at(4), at(6), false, true), 'until Wednesday, Mar 5'],
  [eventRangeText(at(4, 15), at(5, 16), true), 'until Wed, Mar 5 4:00 PM'],
  // The same day of another year is another day.
  [eventRangeText(at(4, 15), at(4, 16, 0, 2, 2026), true), 'until Wed, Mar 4 4:00 PM'],
  [eventDateRangeText(at(4, 15), at(4, 16, 30)), 'Mar 4 3 PM  - 4:30 PM '],
  [eventDateRangeText(at(4, 15), at(5, 16)), 'Mar 4 3 PM  - Mar 5 4:00 PM'],
  [eventTimeRangeText(at(4, 15, 5), 0), '3:05 PM '],
])('says %j', (text, expected) => expect(text).toBe(expected));

it('asks for the events of a whole day', () => {
  const [end, start] = Object.values(getStartedAndCurrentDayFilter(at(4, 15)));
  const timeOf = (millis: Date) => ({ value: { uint64Value: BigInt(millis.getTime()) } });
  expect(end).toEqual({ op: { case: 'gteValue', value: timeOf(at(4)) } });
  const last = new Date(at(5).getTime() - 1);
  expect(start).toEqual({ op: { case: 'lteValue', value: timeOf(last) } });
});

it('knows when an event is on', () => {
  const [start, end] = [at(4, 15), at(4, 16)];
  const facts = (now: Date) => [isEventHappening(start, end, now), hasEventEnded(start, end, now)];
  expect(facts(at(4, 13, 59))).toEqual([false, false]);
  expect(facts(at(4, 14, 1))).toEqual([true, false]);
  expect(facts(end)).toEqual([false, false]);
  expect(facts(at(4, 16, 1))).toEqual([false, true]);
  expect([isEventHappening(start, 0, at(30)), hasEventEnded(start, 0, at(30))]).toEqual([
    true,
    true,
  ]);
});

it.each(['America/Denver', 'Europe/Berlin'])('shows an all-day event on its day in %s', zone => {
  // From midnight to midnight in Chicago.
  const event = (start: string, end: string) => ({
    startTimestamp: BigInt(Date.parse(start)),
    endTimestamp: BigInt(Date.parse(end)),
    allDay: true,
  });
  vi.stubEnv('TZ', zone);
  const day = (start: string, end: string) => eventBadgeText(event(start, end), 'd');
  expect(day('2025-03-03T06:00Z', '2025-03-04T06:00Z')).toBe('3');
  expect(day('2025-03-10T05:00Z', '2025-03-15T05:00Z')).toBe('10-14');
});
