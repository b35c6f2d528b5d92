import { compareTexts } from './compare-texts.ts';
import type { Sort } from './sl-sort-header-component.ts';

export type SortValue = string | number | boolean | Date | null | undefined;

/**
 * Sorts the rows of a table by the result of `valueOf`, or by the field with the column's key. In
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
  const keyed = rows.map(row => ({ row, value: valueOf(row, sort.active) }));
  // Thousands of ID numbers are sorted much faster as numbers.
  const isNumbers = keyed.every(
    ({ value }) => typeof value === 'string' && /^\d{0,15}$/.test(value),
  );
  const sorted = isNumbers
    ? keyed
        .map(({ row, value }) => ({ row, value: value === '' ? -1 : Number(value) }))
        .sort((a, b) => sign * (a.value - b.value))
    : keyed.sort((a, b) => sign * compare(a.value, b.value));
  return sorted.map(({ row }) => row);
}

const compare = (a: SortValue, b: SortValue): number =>
  typeof a === 'string' || typeof b === 'string'
    ? compareTexts(String(a ?? ''), String(b ?? ''))
    : Number(a ?? 0) - Number(b ?? 0);
