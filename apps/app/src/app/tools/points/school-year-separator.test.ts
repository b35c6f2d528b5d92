/*
 * Checks the school years shown between rows and the text for a number of points.
 */
import { expect, it } from 'vitest';
import { formatPoints } from './points-page-messages.ts';
import { schoolYearSeparator } from './school-year-separator.ts';

it('names each school year above its first dated row', () => {
  // An empty day is a row without a date. The undated row before 2023-10-10 doesn't make
  // "2023/2024" appear again.
  const days = ['', '2024-09-15', '2024-08-01', '2024-07-31', '', '2023-10-10', '2023-07-31'];
  // A time without a zone is read as local time, so the day is the same wherever the test runs.
  const dates = days.map(day => (day ? new Date(`${day}T08:00`) : undefined));
  expect(dates.map((_, index) => schoolYearSeparator(dates, index))).toEqual([
    '',
    '2024/2025',
    '',
    '2023/2024',
    '',
    '',
    '2022/2023',
  ]);
});

it.each([
  [1, '1 pt'],
  [1000, '1,000 pts'],
  [-3, '-3 pts'],
])('writes %i as %s', (points, text) => {
  expect(formatPoints(points)).toBe(text);
});
