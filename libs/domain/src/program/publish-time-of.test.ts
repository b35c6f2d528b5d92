/*
 * Checks that a program item's position becomes the right local time, and that `toWallClock` turns
 * that time back into the same reading of the clock.
 */
import { expect, it } from 'vitest';
import { publishTimeOf } from './publish-time-of.ts';
import { toWallClock } from './wall-clock.ts';

const HOUR = 3_600_000;

// 57 hours are two days and nine hours, so from 7 March the item lands on 9 March at 09:00.
it.each([
  ['on the first day', { offset: 0, relativeOffset: true }, new Date(2026, 2, 7)],
  [
    'at an hour of a later day',
    { offset: 57 * HOUR, relativeOffset: true },
    new Date(2026, 2, 9, 9),
  ],
  [
    'at a fixed time',
    { offset: Date.UTC(2026, 4, 12, 8, 30), relativeOffset: false },
    new Date(2026, 4, 12, 8, 30),
  ],
])('publishes an item %s', (_when, position, time) => {
  // Where clocks change on 8 March, the hour on the wall stays the same.
  expect(publishTimeOf(position, new Date(2026, 2, 7))).toEqual(time);
  expect(toWallClock(time)).toBe(
    Date.UTC(
      time.getFullYear(),
      time.getMonth(),
      time.getDate(),
      time.getHours(),
      time.getMinutes(),
    ),
  );
});
