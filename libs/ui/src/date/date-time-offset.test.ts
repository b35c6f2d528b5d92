/*
 * Checks that program times turn into milliseconds and back, both as days counted from the start
 * and as absolute dates.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { fromOffsetMilliseconds, toOffsetMilliseconds } from './date-time-offset.ts';

const HOUR = 3_600_000;
afterEach(() => void vi.unstubAllEnvs());

it('counts days from the start of the program', () => {
  expect(toOffsetMilliseconds({ relative: true, day: 1, time: '' })).toBe(0);
  // Two full days come before day 3, so the sum is 2 * 24 + 8.5 = 56.5 hours.
  expect(toOffsetMilliseconds({ relative: true, day: 3, time: '08:30' })).toBe(56.5 * HOUR);
  expect(fromOffsetMilliseconds(56.5 * HOUR, true)).toMatchObject({ day: 3, time: '08:30' });
});

it('keeps the day of a date in every time zone', () => {
  // In May this zone is 12 hours ahead of UTC. 08:00 on the 12th is 20:00 on the 11th in UTC, so
  // the day would be lost without the shift.
  vi.stubEnv('TZ', 'Pacific/Auckland');
  const offset = toOffsetMilliseconds({ relative: false, date: new Date(2026, 4, 12, 8) });
  expect(new Date(offset).toISOString()).toBe('2026-05-12T08:00:00.000Z');
  const date = new Date(2026, 4, 12, 8);
  expect(fromOffsetMilliseconds(offset, false)).toEqual({ relative: false, date });
});
