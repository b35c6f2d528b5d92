/*
 * Checks both period options against a fixed clock.
 */
import { format } from 'date-fns';
import { afterEach, expect, it, vi } from 'vitest';
import { USAGE_STATS_PERIOD_OPTIONS } from './usage-stats-period.ts';

afterEach(() => void vi.useRealTimers());

it('counts whole days up to yesterday', () => {
  // Months count from 0, so this is March 1, 2026. Yesterday is then February 28, and both ranges
  // have to cross or reach a month's end.
  vi.useFakeTimers({ now: new Date(2026, 2, 1, 9), toFake: ['Date'] });
  const ranges = USAGE_STATS_PERIOD_OPTIONS.map(({ getRange }) =>
    [getRange().startDate, getRange().endDate].map(date => format(date, 'MMM d HH:mm:ss')),
  );
  expect(ranges).toEqual([
    ['Feb 22 00:00:00', 'Feb 28 23:59:59'],
    ['Jan 30 00:00:00', 'Feb 28 23:59:59'],
  ]);
});
