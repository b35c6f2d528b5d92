import type { Sort } from './sl-sort-header-component.ts';

export type SortValue = string | number | boolean | Date | null | undefined;

const collator = new Intl.Collator('en', { numeric: true });

/**
 * Sorts the rows of a table by what `valueOf` returns, or else by the field that has the column's key. In
 * texts, 9 comes before 10.
 */
export function sortRows<T>(
  rows: readonly T[],
  sort: Sort | undefined,
  valueOf: (row: T, column: string) => SortValue = (row, column) =>
    row[column as keyof T] as SortValue,
): readonly T[] {
  if (!sort) return rows;
  const sign = sort.direction === 'desc' ? -1 : 1;
  return rows
    .map(row => ({ row, value: valueOf(row, sort.active) }))
    .sort(({ value: a }, { value: b }) => sign * compare(a, b))
    .map(({ row }) => row);
}

const compare = (a: SortValue, b: SortValue): number =>
  typeof a === 'string' || typeof b === 'string'
    ? collator.compare(String(a ?? ''), String(b ?? ''))
    : Number(a ?? 0) - Number(b ?? 0);
