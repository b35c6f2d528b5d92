import { type Signal, computed, signal } from '@angular/core';
import { revealGradually } from '#ui/list';
import { type PageEvent, pageOf } from '#ui/paginator';
import type { Sort } from '#ui/sort';

type SortValue = string | number;

/** Sorts rows that are all here, and cuts them into pages. `columns` holds what each column sorts by. */
export function createLocalTable<Row>(
  rows: Signal<readonly Row[]>,
  columns: Readonly<Record<string, (row: Row) => SortValue>>,
  initialSort: Sort,
) {
  const sort = signal<Sort | undefined>(initialSort);
  const page = signal<PageEvent>({ pageIndex: 0, pageSize: 100 });
  const sorted = computed(() => {
    const [all, by] = [rows(), sort()];
    if (!by) return all;
    const [valueOf, sign] = [columns[by.active]!, by.direction === 'desc' ? -1 : 1];
    return all.toSorted((a, b) => sign * compare(valueOf(a), valueOf(b)));
  });
  const shown = revealGradually(computed(() => pageOf(sorted(), page())));
  return { sort, page, sorted, shown };
}

const compare = (a: SortValue, b: SortValue) =>
  typeof a === 'string' ? a.localeCompare(String(b)) : a - Number(b);
