import { type Signal, computed, signal } from '@angular/core';
import { revealGradually } from '#ui/list/reveal-gradually.ts';
import { type PageEvent, pageOf } from '#ui/paginator/page-of.ts';
import type { Sort } from '#ui/sort/sl-sort-header-component.ts';
import { type SortValue, sortRows } from '#ui/sort/sort-rows.ts';

/**
 * Sorts and pages rows that are all in memory. `columns` contains the sort value of each column.
 */
export function createLocalTable<Row>(
  rows: Signal<readonly Row[]>,
  columns: Readonly<Record<string, (row: Row) => SortValue>>,
  initialSort: Sort,
) {
  const sort = signal<Sort | undefined>(initialSort);
  const page = signal<PageEvent>({ pageIndex: 0, pageSize: 100 });
  const sorted = computed(() => sortRows(rows(), sort(), (row, column) => columns[column]!(row)));
  const shown = revealGradually(computed(() => pageOf(sorted(), page())));
  return { sort, page, sorted, shown };
}
