import { expect, it } from 'vitest';
import { formatTimeOfDay, roundAfternoonToNextDay } from './time-of-day.ts';

it.each([
  [new Date(2026, 0, 31, 18), new Date(2026, 1, 1)],
  [new Date(2026, 0, 31, 12), new Date(2026, 1, 1)],
  [new Date(2026, 0, 31, 11, 59, 59), new Date(2026, 0, 31, 11, 59, 59)],
])('takes the afternoon of %s for the day after', (date, day) => {
  expect(roundAfternoonToNextDay(date)).toEqual(day);
});

it.each([
  ['00:05:00', '12:05 am'],
  ['12:00:00', '12:00 pm'],
  ['14:30', '2:30 pm'],
  ['', ''],
])('shows the time "%s" as "%s"', (time, shown) => {
  expect(formatTimeOfDay(time)).toBe(shown);
});
