/*
 * Checks that a parsed end date takes the end of the day from its default, while the start stays
 * at midnight.
 */
import { expect, it } from 'vitest';
import { dateRangeQuerySchema, parseQueryParams } from './query-param-parsers.ts';

it('includes the whole last day of a date range', () => {
  const query = { start_date: '2026-05-04', end_date: '2026-05-08' };
  expect(parseQueryParams(query, dateRangeQuerySchema())).toEqual({
    start_date: new Date(2026, 4, 4),
    end_date: new Date(2026, 4, 8, 23, 59, 59, 999),
  });
});
