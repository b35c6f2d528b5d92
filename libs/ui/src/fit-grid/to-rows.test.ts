/*
 * Checks where `toRows` breaks: with a minimum of 2, the ratios 1 and 1.5 fill a row, so the third
 * picture starts another.
 */
import { expect, test } from 'vitest';
import { toRows } from './to-rows.ts';

test.each([
  [[], 4, []],
  [[1, 1.5, 1.5], 2, [[0, 1], [2]]],
  [
    [2, 2, 0.75, 1.5, 1.5, 1],
    4,
    [
      [0, 1],
      [2, 3, 4, 5],
    ],
  ],
  [[5, 1], 4, [[0], [1]]],
])('rows of %j, each %i wide', (ratios, minRatio, rows) => {
  expect(toRows(ratios, minRatio)).toEqual(rows);
});
