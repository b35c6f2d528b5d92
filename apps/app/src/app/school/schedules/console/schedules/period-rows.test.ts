import { expect, test } from 'vitest';
import { findOverlaps, nextPeriodRow } from './period-rows.ts';

test.each([
  ['08:20', '08:30', '09:20'],
  ['23:55', '00:05', '00:55'],
  ['', '07:30', '08:20'],
])('a period added after one that ends at "%s" runs from %s to %s', (last, startTime, endTime) => {
  const added = nextPeriodRow([{ startTime: '07:00', endTime: last }]);
  expect(added).toMatchObject({ periodName: 'Period 2', startTime, endTime });
});

test('periods overlap only if they share time, and unfinished rows never do', () => {
  const rows = ['08:00-09:00', '09:00-10:00', '09:30-09:45', '-12:00', '08:50-08:10'].map(range => {
    const [startTime = '', endTime = ''] = range.split('-');
    return { startTime, endTime };
  });
  expect(findOverlaps(rows)).toEqual([false, true, true, false, false]);
});
