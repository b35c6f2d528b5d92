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
import { retryWithLists } from '../stream-manager/retry-with-lists.ts';
import type { ColumnInfo } from './column-info.ts';
import { createColumnChoices } from './create-column-choices.ts';
import { layoutColumns } from './layout-columns.ts';
import type { RowAction } from './row-actions.ts';

/** The requested part and order of a report. */
export interface ReportQuery {
  readonly offset: number;
  readonly limit: number;
  readonly sort?: Sort | undefined;
}

/** A page of a report. `pageToken` is the number of rows on all pages. */
export interface ReportPage<T> {
  readonly items: readonly T[];
  readonly pageToken?: number | undefined;
}

export interface ReportTableOptions<T> {
  /** The name under which the user's choice of columns is stored. */
  readonly name?: string;
  /** The table reloads when this changes. */
  readonly filter?: Signal<unknown>;
  /** When this changes, the rows are fetched again and the user stays on the current page. */
  readonly revision?: Signal<unknown>;
  /**
   * The page to open if the current one has no rows any more. Defaults to the last page with rows.
   */
  readonly fallbackPage?: 'first' | 'last';
  readonly fetch: (query: ReportQuery) => Promise<ReportPage<T>>;
  readonly columns: () => readonly ColumnInfo<T>[];
  /** Returns the actions that every row offers. It is called in an injection context. */
  readonly rowActions?: () => readonly RowAction<T>[];
  readonly limit?: number;
  /** The initial order. */
  readonly sort?: Sort;
  /**
   * Returns a value that identifies the row. Undefined if the row lacks it, for example because its
   * person is gone.
   */
  readonly idOf: (row: T) => string | number | undefined;
}

export type ReportTable<T> = ReturnType<typeof createReportTable<T>>;

/** The rows and columns of a report, with the user's order, page and choice of columns. */
export function createReportTable<T>(options: ReportTableOptions<T>) {
  const { name, filter = signal(undefined), fetch, rowActions = () => [] } = options;
  const injector = inject(Injector);
  const applied = debounced(filter, 100);
  const sort = signal(options.sort);
  const limit = signal(options.limit ?? 100);
  /** A new filter, order or page size returns to the first page. */
  const offset = linkedSignal({
    source: () => [applied.value(), sort(), limit()],
    computation: () => 0,
  });
  const restarts = signal(0);
  const returns = signal(0);

  const fetched = resource({
    params: () => ({
      filter: applied.value(),
      offset: offset(),
      limit: limit(),
      sort: sort(),
      revision: options.revision?.(),
      restarts: restarts(),
    }),
    loader: async ({ params, abortSignal }) => {
      const answer = await fetch(params);
      // The last page can lose all its rows while it is open.
      const lastPage = Math.max(0, Math.ceil((answer.pageToken ?? 0) / params.limit) - 1);
      if (!answer.items.length && !abortSignal.aborted) {
        const page = options.fallbackPage === 'first' ? 0 : lastPage;
        offset.set(Math.min(params.offset, page * params.limit));
      }
      return answer;
    },
  });
  /** The previous rows stay while new ones load. */
  const page = lastLoaded(fetched);
  const rows = computed(() => page()?.items ?? []);
  const idOf = (row: T) => options.idOf(row) ?? `row ${rows().indexOf(row)}`;
  const total = computed(() => page()?.pageToken ?? 0);
  const reload = () => {
    // A resource refuses to reload while it loads a page for the first time, but its answer may be
    // older than the change for which the table reloads.
    if (!fetched.reload()) restarts.update(count => count + 1);
  };
  retryWithLists(() => !!fetched.error() && !fetched.isLoading(), reload);
  const changePage = (changed: ReportPage<T>) => {
    page.set(changed);
    if (fetched.isLoading()) reload();
  };

  const choices = createColumnChoices(name);
  const columns = computed(() => {
    const all = options.columns();
    const title = all.find(({ isTitle }) => isTitle) ?? all.find(({ type }) => type !== 'tag');
    return all.map(column => (column === title ? { ...column, isTitle: true } : column));
  });
  const displayColumns = computed(() =>
    columns().filter(({ key, isTitle }) => !choices.isHidden(key) || isTitle),
  );
  /** The width that the columns can use, in rem. The component that shows the table sets it. */
  const room = signal(Infinity);
  const layout = computed(() =>
    layoutColumns(displayColumns(), room(), ({ key }) => choices.isKept(key)),
  );
  const isInView = (key: string) => layout().columns.some(column => column.key === key);

  return {
    idOf,
    /** Changes with each search and filter. */
    filter: computed((): unknown => applied.value()),
    rows,
    pageToken: total,
    tableLoading: computed(() => fetched.isLoading() || applied.isLoading()),
    /** Whether a call is running. `refreshOn` waits for it. */
    isLoading: fetched.isLoading,
    /** The error if the rows for the current filter could not be loaded. */
    error: fetched.error,
    /** True until rows or an error have been shown for the first time. */
    isFirstLoad: computed(() => !page() && !fetched.error()),
    reload,

    sort: sort.asReadonly(),
    sortBy: (wanted: Sort | undefined) => sort.set(wanted),
    limit: limit.asReadonly(),
    offset: offset.asReadonly(),
    setLimitAndOffset(wantedLimit: number, wantedOffset: number): void {
      limit.set(wantedLimit);
      offset.set(wantedOffset);
    },
    /** Opens the first page and scrolls to its start, where a new row has been added. */
    returnToStart(): void {
      offset.set(0);
      returns.update(count => count + 1);
    },
    /** How often the table has returned to its start. */
    returns: returns.asReadonly(),

    /** The columns that the user has not hidden. `layout` contains those that fit. */
    displayColumns,
    room,
    layout,
    /** The columns of the column settings. The user can't hide those that name the row. */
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

    /** Replaces the row with the same ID. */
    replaceRow(row: T, changed: T): void {
      const held = page();
      if (!held) return;
      const items = held.items.map(item => (idOf(item) === idOf(row) ? changed : item));
      changePage({ ...held, items });
    },
    /**
     * Removes the row, and loads the page again if rows follow that move up. If the last page is
     * empty afterwards, the previous one opens.
     */
    removeRow(row: T): void {
      const items = rows().filter(item => idOf(item) !== idOf(row));
      if (items.length === rows().length) return;
      changePage({ items, pageToken: total() - 1 });
      if (offset() + items.length < total()) reload();
      else if (!items.length) offset.update(first => Math.max(0, first - limit()));
    },
  };
}
