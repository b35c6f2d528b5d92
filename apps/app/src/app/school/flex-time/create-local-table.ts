import { type Signal, computed, linkedSignal, signal } from '@angular/core';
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
  const isFirst = linkedSignal<unknown, (row: Row) => boolean>({
    source: sort,
    computation: () => () => false,
  });
  const sorted = computed(() => {
    const all = sortRows(rows(), sort(), (row, column) => columns[column]!(row));
    return [...all.filter(isFirst()), ...all.filter(row => !isFirst()(row))];
  });
  const shown = revealGradually(computed(() => pageOf(sorted(), page())));
  return {
    sort,
    page,
    sorted,
    shown,
    /** Puts new rows at the start of the first page until the user sorts the table. */
    showFirst(isNew: (row: Row) => boolean): void {
      isFirst.set(isNew);
      page.update(({ pageSize }) => ({ pageIndex: 0, pageSize }));
    },
  };
}
