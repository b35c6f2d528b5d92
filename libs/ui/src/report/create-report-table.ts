import {
  Injector,
  type Signal,
  computed,
  debounced,
  inject,
  linkedSignal,
  resource,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { lastLoaded } from '../last-loaded/last-loaded.ts';
import type { Sort } from '../sort/sl-sort-header-component.ts';
import type { ColumnInfo } from './column-info.ts';
import { createColumnChoices } from './create-column-choices.ts';
import { layoutColumns } from './layout-columns.ts';
import type { RowAction } from './row-actions.ts';

/** Which rows of a report are wanted. */
export interface ReportQuery {
  readonly offset: number;
  readonly limit: number;
  readonly sort?: Sort | undefined;
}

/** A page of a report. `pageToken` counts the rows of all pages. */
export interface ReportPage<T> {
  readonly items: readonly T[];
  readonly pageToken?: number | undefined;
}

export interface ReportTableOptions<T> {
  /** The table's own name, under which the user's choice of columns is kept. */
  readonly name?: string;
  /** The table loads anew whenever this changes. */
  readonly filter?: Signal<unknown>;
  /** Whenever this changes, the rows are fetched again and the user stays on their page. */
  readonly revision?: Signal<unknown>;
  /** Where to go from a page that has no rows any more. Defaults to the last one that has some. */
  readonly fallbackPage?: 'first' | 'last';
  readonly fetch: (query: ReportQuery) => Promise<ReportPage<T>>;
  readonly columns: () => readonly ColumnInfo<T>[];
  /** What can be done with a row. The actions may be made here: they find their services. */
  readonly rowActions?: () => readonly RowAction<T>[];
  readonly limit?: number;
  /** The order at first. */
  readonly sort?: Sort;
  /** Tells the rows apart. */
  readonly idOf: (row: T) => string | number;
}

export type ReportTable<T> = ReturnType<typeof createReportTable<T>>;

/** The rows and columns of a report, and how its user has arranged them. */
export function createReportTable<T>(options: ReportTableOptions<T>) {
  const { name, filter = signal(undefined), fetch, idOf, rowActions = () => [] } = options;
  const injector = inject(Injector);
  const applied = debounced(filter, 100);
  const sort = signal(options.sort);
  const limit = signal(options.limit ?? 100);
  /** Another filter, order or size of pages starts at the first page. */
  const offset = linkedSignal({
    source: () => [applied.value(), sort(), limit()],
    computation: () => 0,
  });

  const fetched = resource({
    params: () => ({
      filter: applied.value(),
      offset: offset(),
      limit: limit(),
      sort: sort(),
      revision: options.revision?.(),
    }),
    loader: async ({ params, abortSignal }) => {
      const answer = await fetch(params);
      // The last page can lose all its rows while it is shown.
      const lastPage = Math.max(0, Math.ceil((answer.pageToken ?? 0) / params.limit) - 1);
      if (!answer.items.length && !abortSignal.aborted) {
        const page = options.fallbackPage === 'first' ? 0 : lastPage;
        offset.set(Math.min(params.offset, page * params.limit));
      }
      return answer;
    },
  });
  /** While rows load, those before them stay. */
  const page = lastLoaded(fetched);
  const total = computed(() => page()?.pageToken ?? 0);

  const choices = createColumnChoices(name);
  const columns = computed(() => {
    const all = options.columns();
    const title = all.find(({ isTitle }) => isTitle) ?? all.find(({ type }) => type !== 'tag');
    return all.map(column => (column === title ? { ...column, isTitle: true } : column));
  });
  const displayColumns = computed(() =>
    columns().filter(({ key, isTitle }) => isTitle || !choices.isHidden(key)),
  );
  /** What the columns may take up, in rem. */
  const room = signal(Infinity);
  const layout = computed(() =>
    layoutColumns(displayColumns(), room(), ({ key }) => choices.isKept(key)),
  );
  const isInView = (key: string) => layout().columns.some(column => column.key === key);

  return {
    idOf,
    rows: computed(() => page()?.items ?? []),
    pageToken: total,
    tableLoading: computed(() => fetched.isLoading() || applied.isLoading()),
    /** Whether a call is pending. `refreshOn` waits for it. */
    isLoading: fetched.isLoading,
    /** The rows of the present filter could not be had. */
    error: fetched.error,
    /** Nothing has been shown yet. */
    isFirstLoad: computed(() => !page() && !fetched.error()),
    reload: () => fetched.reload(),

    sort: sort.asReadonly(),
    sortBy: (wanted: Sort | undefined) => sort.set(wanted),
    limit: limit.asReadonly(),
    offset: offset.asReadonly(),
    setLimitAndOffset(wantedLimit: number, wantedOffset: number): void {
      limit.set(wantedLimit);
      offset.set(wantedOffset);
    },

    /** The columns that the user has not hidden. `layout` holds those that have room. */
    displayColumns,
    room,
    layout,
    /** The columns for the user to choose from. Those that name the row always show. */
    toggleColumns: computed(() =>
      columns()
        .filter(({ header }) => header)
        .map(({ key, header, isTitle = false }) => ({
          key,
          header,
          isTitle,
          hidden: !isInView(key),
          lacksRoom: !isInView(key) && !choices.isHidden(key),
        })),
    ),
    toggleColumn: (key: string): void => choices.setHidden(key, isInView(key)),
    rowActions: computed(() => runInInjectionContext(injector, rowActions)),

    /** Puts the changed row in the place of the one with its ID. */
    replaceRow(row: T, changed: T): void {
      page.update(
        held =>
          held && {
            ...held,
            items: held.items.map(item => (idOf(item) === idOf(row) ? changed : item)),
          },
      );
    },
    /** A page that loses its last row makes way for the one before it, or for the rows after it. */
    removeRow(row: T): void {
      const held = page()?.items ?? [];
      const items = held.filter(item => idOf(item) !== idOf(row));
      if (items.length === held.length) return;
      page.set({ items, pageToken: total() - 1 });
      if (items.length || total() <= 0) return;
      if (offset() < total()) fetched.reload();
      else offset.update(first => Math.max(0, first - limit()));
    },
  };
}
