/*
 * Pins the rules by which a day's start and end follow each other, using the functions of
 * event-day.ts alone, without a component. Each call returns a new day, so a test can try several
 * changes on the same starting value.
 */
import { expect, it } from 'vitest';
import {
  type EventDay,
  NEW_DAY,
  findDayError,
  shownEnd,
  withAllDay,
  withEnd,
  withStart,
} from './event-day.ts';

const at = (day: number, hours = 0) => new Date(2026, 2, day, hours);
const ALL_DAY = { ...NEW_DAY, allDay: true };

it('shows the last day of an all-day event, and stores the midnight after it', () => {
  const day = withStart(ALL_DAY, at(7, 14));
  expect([day.start, day.end, shownEnd(day)]).toEqual([at(7), at(8), at(7)]);
  const longer = withEnd(day, at(8));
  expect([longer.end, shownEnd(longer)]).toEqual([at(9), at(8)]);
  // The end round-trips: the 8th is shown, and picking the 8th stores midnight of the 9th again.
  expect(withEnd(longer, shownEnd(longer))).toEqual(longer);
});

it('moves the end along when the start passes it, and clears it when it is reset', () => {
  const day = withStart(NEW_DAY, at(7, 14));
  expect(day.end).toEqual(at(7, 15));
  expect(withStart(day, at(7, 10)).end).toEqual(at(7, 15));
  // On the same date the old end of 15:00 has passed, so the end becomes the start plus one hour.
  // On the 9th at 9:00 it moves two days and keeps 15:00.
  expect(withStart(day, at(7, 16)).end).toEqual(at(7, 17));
  expect(withStart(day, at(9, 9)).end).toEqual(at(9, 15));
  expect(withEnd(day, null).end).toBeNull();
});

it('keeps its date when it changes between all-day and timed', () => {
  const evening = { ...NEW_DAY, start: at(7, 18), end: at(7, 21) };
  expect(withAllDay(evening, true)).toMatchObject({ start: at(7), end: at(8) });
  expect(withAllDay(withAllDay(evening, true), false)).toMatchObject({
    start: at(7),
    end: at(7, 1),
  });
});

const TIMED = { ...NEW_DAY, start: at(7, 9), end: at(7, 10) };
it.each<[string, EventDay, EventDay[], RegExp | undefined]>([
  ['a complete day', TIMED, [], undefined],
  ['an all-day one without an end', { ...ALL_DAY, start: at(7) }, [], undefined],
  ['a timed one without an end', { ...TIMED, end: null }, [], /missing/],
  ['a missing start', NEW_DAY, [], /missing/],
  ['an end before the start', { ...TIMED, end: at(7, 8) }, [], /after the start/],
  ['the same times twice', TIMED, [{ ...TIMED }], /matching/],
])('judges %s', (_, day, others, error) => {
  // The judged day is in its own list, as in the form, and is skipped by identity. A copy with
  // equal times still counts as a double.
  const found = findDayError(day, [day, ...others]);
  if (error) expect(found).toMatch(error);
  else expect(found).toBeUndefined();
});
