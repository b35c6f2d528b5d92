import { type Signal, computed, signal } from '@angular/core';
import { type ReportTableOptions, createReportTable } from '#ui/report';

type SortValue = string | number | boolean | Date | undefined;

interface ListTableOptions<T> extends Omit<ReportTableOptions<T>, 'fetch' | 'filter' | 'revision'> {
  readonly load: () => Promise<readonly T[]>;
  /** Which rows are shown. */
  readonly test: Signal<(row: T) => boolean>;
  readonly sortValueOf: (key: string) => (row: T) => SortValue;
}

const collator = new Intl.Collator('en', { numeric: true });

/** A report table over a list that is loaded once, and then filtered, sorted and paged in the client. */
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
      // Lets "Try again" load anew.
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
      const rows = sort ? sorted(filtered(), sortValueOf(sort.active), sort.direction) : filtered();
      return { items: rows.slice(offset, offset + limit), pageToken: rows.length };
    },
  });

  return {
    table,
    all: all.asReadonly(),
    /** The rows of all pages, in the order in which they were loaded. */
    filtered,
    refresh(): void {
      loading = undefined;
      revision.update(count => count + 1);
    },
  };
}

/** Rows without a value come last in both directions. */
function sorted<T>(rows: readonly T[], valueOf: (row: T) => SortValue, direction: 'asc' | 'desc') {
  const sign = direction === 'asc' ? 1 : -1;
  const isEmpty = (value: SortValue) => value === undefined || value === '';
  return rows
    .map(row => ({ row, value: valueOf(row) }))
    .sort(({ value: a }, { value: b }) => {
      if (isEmpty(a) || isEmpty(b)) return Number(isEmpty(a)) - Number(isEmpty(b));
      return (
        sign * (typeof a === 'string' ? collator.compare(a, b as string) : Number(a) - Number(b))
      );
    })
    .map(({ row }) => row);
}
