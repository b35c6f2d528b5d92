/*
 * Sets the clock to each row's time, finds the preset by its stored value and compares both ends
 * to the millisecond. The row times carry no zone, so they are read as local time, the zone in
 * which `format` writes the results.
 */
import { format } from 'date-fns';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DEFAULT_DATE_PRESETS } from './default-date-presets.ts';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

// `next_week` and `next_month` stand for the current week and month: Saturday, March 15 gives
// March 9 and March 1.
it.each([
  ['today', '2025-03-10T09:00', '2025-03-10 00:00:00.000', '2025-03-10 23:59:59.999'],
  ['yesterday', '2026-01-01T09:00', '2025-12-31 00:00:00.000', '2025-12-31 23:59:59.999'],
  // A week begins on Sunday.
  ['next_week', '2025-03-09T09:00', '2025-03-09 00:00:00.000', '2025-03-09 23:59:59.999'],
  ['next_week', '2025-03-15T09:00', '2025-03-09 00:00:00.000', '2025-03-15 23:59:59.999'],
  ['next_month', '2025-03-15T09:00', '2025-03-01 00:00:00.000', '2025-03-15 23:59:59.999'],
  ['last_week', '2025-03-10T09:00', '2025-03-03 00:00:00.000', '2025-03-10 23:59:59.999'],
  // One month back is the last day of a shorter month.
  ['last_month', '2025-03-31T09:00', '2025-02-28 00:00:00.000', '2025-03-31 23:59:59.999'],
  ['last_month', '2025-03-15T09:00', '2025-02-15 00:00:00.000', '2025-03-15 23:59:59.999'],
  ['current_school_year', '2025-07-31T23:59', '2024-08-01 00:00:00.000', '2025-07-31 23:59:59.999'],
  ['current_school_year', '2025-08-01T09:00', '2025-08-01 00:00:00.000', '2025-08-01 23:59:59.999'],
])('%s on %s', (value, now, start, end) => {
  vi.setSystemTime(new Date(now));
  const preset = DEFAULT_DATE_PRESETS.find(preset => preset.value === value)!;
  const text = (date: Date) => format(date, 'yyyy-MM-dd HH:mm:ss.SSS');
  // `start` and `end` read the clock when called, so they must run after `setSystemTime`.
  expect([text(preset.start()), text(preset.end())]).toEqual([start, end]);
});
