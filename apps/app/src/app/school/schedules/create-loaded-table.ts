import type { Signal } from '@angular/core';
import { type ReportTable, createReportTable } from '#ui/report';

type Options<T> = Pick<
  Parameters<typeof createReportTable<T>>[0],
  'columns' | 'rowActions' | 'sort' | 'idOf'
>;

// Numeric, so that period "2" comes before period "10".
const collator = new Intl.Collator(undefined, { numeric: true });

/** A table of rows that are all in memory. It sorts by the text field that a column's key names. */
export function createLoadedTable<T>(
  rows: Signal<readonly T[]>,
  options: Options<T>,
): ReportTable<T> {
  return createReportTable({
    ...options,
    revision: rows,
    fetch: ({ sort }) => {
      const text = (row: T) => String(row[sort?.active as keyof T]);
      const sign = sort?.direction === 'desc' ? -1 : 1;
      const items = sort
        ? rows().toSorted((a, b) => sign * collator.compare(text(a), text(b)))
        : rows();
      return Promise.resolve({ items });
    },
  });
}
