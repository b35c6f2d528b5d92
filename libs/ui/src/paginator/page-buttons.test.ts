/*
 * Checks which zero-based pages get a button, and which ellipses surround them, for short and long
 * lists.
 */
import { expect, test } from 'vitest';
import { pageButtons } from './page-buttons.ts';

// For page 10 of 20, the range starts at 10 - 2 and holds 5 pages, so it shows 8 to 12.
test.each([
  // pages, index, first and last button, ellipses
  [0, 0, undefined, undefined, ''],
  [8, 7, 0, 7, ''],
  [10, 5, 0, 7, ''],
  [20, 5, 0, 7, 'ending'],
  [20, 10, 8, 12, 'starting ending'],
  [20, 15, 13, 19, 'starting'],
])('of %i pages, page %i shows %s to %s', (totalPages, pageIndex, first, last, ellipses) => {
  const { pages, starting, ending } = pageButtons(totalPages, pageIndex);
  // Without pages, the list is empty and both ends are undefined.
  expect([pages[0], pages.at(-1)]).toEqual([first, last]);
  expect([starting && 'starting', ending && 'ending'].filter(Boolean).join(' ')).toBe(ellipses);
});
