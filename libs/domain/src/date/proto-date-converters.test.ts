import { afterEach, expect, it, vi } from 'vitest';
import {
  fromDateTime,
  fromDateTimeUtc,
  toDate,
  toDateTime,
  toDateTimeUtc,
  toDateUtc,
} from './proto-date-converters.ts';

afterEach(() => void vi.unstubAllEnvs());

it.each([
  ['midnight', new Date(2026, 0, 5), 1],
  ['the last second of a day', new Date(2026, 0, 5, 23, 59, 59), 86_400],
])('keeps %s apart from "not told"', (_time, date, seconds) => {
  expect(toDateTime(date)).toEqual({ year: 2026, month: 1, day: 5, seconds });
  expect(fromDateTime(toDateTime(date))).toEqual(date);
});

it('keeps the wall clock on the day on which clocks change', () => {
  vi.stubEnv('TZ', 'America/New_York');
  const noon = new Date(2026, 2, 8, 12);
  expect(fromDateTime(toDateTime(noon))).toEqual(noon);
});

it('tells the day here from the day in UTC', () => {
  vi.stubEnv('TZ', 'America/New_York');
  const newYearsEve = new Date(2025, 11, 31, 23, 30);
  expect(toDate(newYearsEve)).toEqual({ year: 2025, month: 12, day: 31 });
  expect(toDateUtc(newYearsEve)).toEqual({ year: 2026, month: 1, day: 1 });
});

it('finds an instant again through the clock of UTC', () => {
  vi.stubEnv('TZ', 'America/New_York');
  const evening = new Date(2026, 2, 7, 20, 30);
  expect(toDateTimeUtc(evening)).toEqual({ year: 2026, month: 3, day: 8, seconds: 5401 });
  expect(fromDateTimeUtc(toDateTimeUtc(evening))).toEqual(evening);
});
