import type { PageEvent } from '#ui/paginator';
import type { Sort } from '#ui/sort';

export const PAGE_SIZES = [50, 100, 200] as const;
export const FIRST_PAGE: PageEvent = { pageIndex: 0, pageSize: PAGE_SIZES[0] };

const collator = new Intl.Collator(undefined, { numeric: true });

/** By the text in a column, in which 9 comes before 10. */
export function sortRows<T extends object>(rows: readonly T[], sort: Sort | undefined) {
  if (!sort) return rows;
  const sign = sort.direction === 'asc' ? 1 : -1;
  const textOf = (row: T) => (row as Record<string, string | undefined>)[sort.active] ?? '';
  return rows.toSorted((a, b) => sign * collator.compare(textOf(a), textOf(b)));
}
