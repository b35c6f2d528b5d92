import { expect, it } from 'vitest';
import { layoutColumns } from './layout-columns.ts';
import type { ColumnInfo } from './column-info.ts';

const columns: Omit<ColumnInfo<unknown>, 'header'>[] = [
  { key: 'title', width: 'flex-large' },
  { key: 'term', width: 'medium', priority: 'low' },
  { key: 'updated', customWidth: 80, priority: 'low' },
  { key: 'note' },
];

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
