/*
 * Checks how a date range becomes the bars of a chart: the choice of bar size, the bar in which a
 * row is counted, and the reading of days from texts and query parameters. The cases sit at the
 * limits, such as midnight, a change of clocks, the turn of the year and time zones on both sides
 * of UTC.
 */
import { addDays } from 'date-fns/addDays';
import { expect, it, vi } from 'vitest';
import { createReportBuckets, toTimeSlot } from './report-buckets.ts';
import {
  dateRangeToQueryParams,
  formatReportDay,
  parseReportDay,
  queryParamsToDateRange,
} from './report-date-range.ts';
import { getReportGroupBy } from './report-group-by.ts';

/**
 * The defaults never show in a result, as the tests pass valid days for both ends.
 */
const range = (start_date: string, end_date: string) =>
  queryParamsToDateRange({ start_date, end_date }, { startDate: new Date(), endDate: new Date() });

// The rows sit on both sides of each limit: 31 days still give daily bars, and 182 days, or 26
// weeks, weekly ones.
it.each([
  [1, 'hour'],
  [2, 'day'],
  [31, 'day'],
  [32, 'week'],
  [182, 'week'],
  [183, 'month'],
])('groups %i days by %s', (days, groupBy) => {
  // Both ends count, so a range of one day starts and ends on the same date.
  const start = new Date(2026, 1, 20);
  expect(getReportGroupBy(start, addDays(start, days - 1))).toBe(groupBy);
});

// Hour 0 is stored as 24, which puts 00:30 in the last bar, 23.
it.each([
  ['2026-03-08', '2026-03-08', 24, '2026-03-08T00:30', 23, '12 AM'],
  ['2026-03-08', '2026-03-08', 24, '2026-03-08T12:00', 11, '12 PM'],
  ['2026-03-02', '2026-03-08', 7, '2026-03-08T23:59', 6, 'Mar 8'],
  ['2025-12-06', '2026-01-11', 7, '2025-12-31T09:00', 4, 'Dec 28 - Jan 3'],
  ['2025-12-06', '2026-01-11', 7, '2026-01-11T09:00', 6, 'Jan 11 - Jan 17'],
  ['2025-01-31', '2026-03-01', 15, '2026-01-02T09:00', 12, 'January'],
])(
  'from %s to %s has %i bars, and counts %s in bar %i, %s',
  (from, until, bars, time, bar, label) => {
    // Either number for January works as long as the buckets and the slot get the same one.
    for (const firstMonth of [0, 1] as const) {
      const { labels, sum } = createReportBuckets(range(from, until), firstMonth);
      const slot = toTimeSlot(new Date(time), firstMonth);
      // The same slot twice at 2 must give 4, so rows add up instead of replacing each other.
      const sums = sum([slot, slot], () => 2);
      expect([labels.length, labels[bar]]).toEqual([bars, label]);
      expect(sums).toEqual(labels.map((_, index) => (index === bar ? 4 : 0)));
    }
  },
);

it.each([
  '2026-05-05',
  '2026-05-05T00:00:00Z',
  '2026-05-05 23:00:00 UTC',
  '5/5/2026',
  'May 5, 2026',
  'Tue, 05 May 2026 00:00:00 GMT',
  'Tue, 05 May 2026 00:00:00 +0000',
  'Tue May 05 2026 00:00:00 GMT+0000 (Coordinated Universal Time)',
])('counts "%s" on May 5, in any time zone', date => {
  // Midnight UTC is still 4 May in Los Angeles, and 23:00 UTC is already 6 May in Auckland.
  for (const zone of ['America/Los_Angeles', 'Pacific/Auckland']) {
    vi.stubEnv('TZ', zone);
    const { labels, sum } = createReportBuckets(range('2026-05-04', '2026-05-06'));
    const sums = sum([{ date, hour: 0, week: 0, month: 0, year: 0 }], () => 1);
    expect([labels[1], ...sums]).toEqual(['May 5', 0, 1, 0]);
  }
});

it('reads a month as its first day, also west of Greenwich', () => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  expect(formatReportDay(parseReportDay('2026-05'))).toBe('2026-05-01');
});

// 31 February has the right form but isn't a day, so it falls back like 'soon'.
it.each([
  [undefined, '2026-05-05', '2026-05-12'],
  [{ start_date: '2026-04-01' }, '2026-04-01', '2026-05-12'],
  [{ start_date: '', end_date: '2026-05-07' }, '2026-05-05', '2026-05-07'],
  [{ start_date: '2026-02-31', end_date: 'soon' }, '2026-05-05', '2026-05-12'],
])('reads %o as the whole days from %s to %s', (params, start_date, end_date) => {
  const defaults = { startDate: new Date(2026, 4, 5, 10), endDate: new Date(2026, 4, 12, 10) };
  const read = queryParamsToDateRange(params, defaults);
  expect(read).toEqual({
    startDate: new Date(`${start_date}T00:00`),
    endDate: new Date(`${end_date}T23:59:59.999`),
  });
  expect(dateRangeToQueryParams(read)).toEqual({ start_date, end_date });
});
