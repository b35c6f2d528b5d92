/*
 * Checks whole numbers, numeric text and unusable input; -65 is 1:05 beyond a limit.
 */
import { expect, it } from 'vitest';
import { SecondsToTimePipe } from './seconds-to-time-pipe.ts';

it.each([
  [3725, '01:02:05'],
  [-65, '+00:01:05'],
  ['90', '00:01:30'],
  ['soon', '00:00:00'],
  [undefined, '00:00:00'],
])('shows %s as %s', (seconds, time) => {
  expect(new SecondsToTimePipe().transform(seconds)).toBe(time);
});
