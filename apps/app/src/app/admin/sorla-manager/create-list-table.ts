import { type Signal, computed, signal } from '@angular/core';
import { type ReportTableOptions, createReportTable } from '#ui/report/create-report-table.ts';
import type { Sort } from '#ui/sort/sl-sort-header-component.ts';
import { type SortValue, sortRows } from '#ui/sort/sort-rows.ts';

interface ListTableOptions<T> extends Omit<ReportTableOptions<T>, 'fetch' | 'filter' | 'revision'> {
  readonly load: () => Promise<readonly T[]>;
  /** Returns whether a row passes the filters. */
  readonly test: Signal<(row: T) => boolean>;
  readonly sortValueOf: (key: string) => (row: T) => SortValue;
}

/**
 * A report table for a list that is loaded once. It is filtered, sorted and paged in the client.
 */
export function createListTable<T>({ load, test, sortValueOf, ...options }: ListTableOptions<T>) {
  const all = signal<readonly T[]>([]);
  const filtered = computed(() => all().filter(test()));
  const revision = signal(0);
  let loading: Promise<readonly T[]> | undefined;

  async function ensureLoaded(): Promise<void> {
    const own = (loading ??= load());
    try {
      const rows = await own;
      if (own === loading) all.set(rows);
    } catch (error) {
      // Allows "Try again" to load the list anew.
      if (own === loading) loading = undefined;
      throw error;
    }
  }

  const table = createReportTable<T>({
    ...options,
    filter: test,
    revision,
    async fetch({ offset, limit, sort }) {
      await ensureLoaded();
      const rows = sort ? sorted(filtered(), sort, sortValueOf(sort.active)) : filtered();
      return { items: rows.slice(offset, offset + limit), pageToken: rows.length };
    },
  });

  return {
    table,
    all: all.asReadonly(),
    /** The filtered rows of all pages, in the order in which they were loaded. */
    filtered,
    refresh(): void {
      loading = undefined;
      revision.update(count => count + 1);
    },
  };
}

/** Rows without a value come last in both directions. */
function sorted<T>(rows: readonly T[], sort: Sort, valueOf: (row: T) => SortValue) {
  const isEmpty = (row: T) => [undefined, ''].some(empty => valueOf(row) === empty);
  const filled = rows.filter(row => !isEmpty(row));
  return [...sortRows(filled, sort, valueOf), ...rows.filter(isEmpty)];
}
