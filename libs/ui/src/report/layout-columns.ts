import type { ColumnInfo } from './column-info.ts';

/**
 * Widths in rem. Columns with "flex" share the remaining room, but are never narrower than this.
 */
const WIDTHS = {
  small: 5.5,
  medium: 8,
  large: 11,
  'flex-small': 8,
  'flex-medium': 11,
  'flex-large': 15,
} as const;

type Sized = Pick<ColumnInfo<unknown>, 'width' | 'customWidth' | 'priority'>;

const leastWidth = ({ width = 'flex-small', customWidth }: Sized) =>
  customWidth ? customWidth / 16 : WIDTHS[width];
const grows = ({ width = 'flex-small', customWidth }: Sized) =>
  !customWidth && width.startsWith('flex');
const sum = (columns: readonly Sized[]) =>
  columns.reduce((total, column) => total + leastWidth(column), 0);

/**
 * Fits columns into `room` (in rem) by dropping those of low priority, the last one first, except
 * those that the user keeps. If `minWidth` still exceeds the room, the table has to scroll.
 */
export function layoutColumns<Column extends Sized>(
  all: readonly Column[],
  room: number,
  isKept: (column: Column) => boolean = () => false,
) {
  let fitting = all;
  for (const column of all.filter(({ priority }) => priority === 'low').reverse()) {
    if (sum(fitting) > room) fitting = fitting.filter(other => other !== column);
  }
  const columns = all.filter(column => fitting.includes(column) || isKept(column));
  const minWidth = sum(columns);
  const growing = columns.filter(grows);
  const spare = Number.isFinite(room) ? Math.max(0, room - minWidth) : 0;
  // The last growing column gets no width, so that it absorbs rounding differences.
  const widths = columns.map(column => {
    if (column === growing.at(-1)) return null;
    return leastWidth(column) * (grows(column) ? 1 + spare / sum(growing) : 1);
  });
  return { columns, widths, minWidth };
}

/** Tables with more columns render only the visible cells. */
const MANY_COLUMNS = 24;

/** Cells are rendered this far beyond the view, in rem, so that scrolling shows no empty ones. */
const MARGIN = 16;

/**
 * Returns the columns whose cells are rendered while `room` is visible from `left` on (both in
 * rem): the first one, which names the row, and those near the view. `skipped` contains the number
 * of omitted columns before and after them.
 */
export function columnsInView<Column extends Sized>(
  all: readonly Column[],
  left: number,
  room: number,
) {
  const skipped = { before: 0, after: 0 };
  if (all.length <= MANY_COLUMNS) return { columns: all, skipped };
  let end = 0;
  const columns = all.filter((column, index) => {
    const start = end;
    end += leastWidth(column);
    if (index > 0 && end < left - MARGIN) skipped.before++;
    else if (start > left + room + MARGIN) skipped.after++;
    else return true;
    return false;
  });
  return { columns, skipped };
}
