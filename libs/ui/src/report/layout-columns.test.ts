/*
 * Checks the arithmetic that fits columns into a width and picks the cells to render while
 * scrolling.
 */
import { expect, it } from 'vitest';
import { columnsInView, layoutColumns } from './layout-columns.ts';
import type { ColumnInfo } from './column-info.ts';

/**
 * The least widths are 15, 8, 80 / 16 = 5 and 8 rem, 36 in all. `title` and `note` can grow.
 */
const columns: Omit<ColumnInfo<unknown>, 'header'>[] = [
  { key: 'title', width: 'flex-large' },
  { key: 'term', width: 'medium', priority: 'low' },
  { key: 'updated', customWidth: 80, priority: 'low' },
  { key: 'note' },
];

// At 59 rem, the spare 23 doubles the growing columns, which take 23, so `title` gets 30. At 31,
// dropping `updated` is just enough.
it.each([
  [59, 'title term updated note', [30, 8, 5, null]],
  [36, 'title term updated note', [15, 8, 5, null]],
  [31, 'title term note', [15, 8, null]],
  [10, 'title note', [15, null]],
])('in %i rem a table shows: %s', (room, keys, widths) => {
  const layout = layoutColumns(columns, room);
  expect(layout.columns.map(({ key }) => key).join(' ')).toBe(keys);
  expect(layout.widths).toEqual(widths);
});

it('keeps a column that the user asked for without hiding others', () => {
  const { columns: shown, minWidth } = layoutColumns(columns, 31, ({ key }) => key === 'updated');
  expect(shown.map(({ key }) => key)).toEqual(['title', 'term', 'updated', 'note']);
  expect(minWidth).toBe(36);
});

it.each([
  [40, 0, [0, 1, 2, 3], 0, 36],
  [40, 100, [0, 8, 9, 10, 11, 12, 13], 7, 26],
  [40, 380, [0, 36, 37, 38, 39], 35, 0],
  [5, 30, [0, 1, 2, 3, 4], 0, 0],
])('of %i columns scrolled by %i rem draws %j', (length, left, ids, before, after) => {
  // Each column is 10 rem wide. Scrolled by 100, cells are drawn between 84 and 136, so 1 to 7 are
  // skipped but 0 stays.
  const all = Array.from({ length }, (_, id) => ({ id, customWidth: 160 }));
  const { columns, skipped } = columnsInView(all, left, 20);
  expect(columns.map(({ id }) => id)).toEqual(ids);
  expect(skipped).toEqual({ before, after });
});
