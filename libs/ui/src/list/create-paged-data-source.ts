import { DestroyRef, computed, inject, signal } from '@angular/core';
import { type Subscription, switchMap, timer } from 'rxjs';
import { StreamManager } from '../stream-manager/index.ts';
import type { StreamEntry } from '#wire/live-list';
import type { ListSource } from './list-source.ts';

interface PagedDataSourceOptions<T, Filter> {
  /** `StreamManager` restarts the list by this name. */
  readonly streamName?: string;
  /** How many entries a page has. One with fewer is the last. */
  readonly limit?: number;
  readonly filter: Filter;
  readonly fetch: (page: {
    readonly offset: number;
    readonly limit: number;
    readonly filter: Filter;
  }) => Promise<readonly StreamEntry<T>[]>;
}

export interface PagedDataSource<T, Filter> extends ListSource<T> {
  /** Loads the list with the filter, unless that is the present one. */
  updateFilter(filter: Filter): void;
}

interface PagedList<T> {
  readonly entries: readonly StreamEntry<T>[];
  readonly offset: number;
  readonly isFrontLoading: boolean;
  readonly frontExhausted: boolean;
  readonly error: unknown;
}

const opening = { offset: 0, isFrontLoading: true, frontExhausted: false, error: undefined };

/** A list that is fetched page by page. It ends with the component or service it is created for. */
export function createPagedDataSource<T, Filter>({
  streamName,
  limit = 10,
  filter,
  fetch,
}: PagedDataSourceOptions<T, Filter>): PagedDataSource<T, Filter> {
  const list = signal<PagedList<T>>({ ...opening, isFrontLoading: false, entries: [] });
  let running: Subscription | undefined;

  /** A page that is still on its way from before is dropped. */
  function load(): void {
    const { offset } = list();
    running?.unsubscribe();
    running = timer(100)
      .pipe(switchMap(() => fetch({ offset, limit, filter })))
      .subscribe({
        next: page => {
          const held = offset ? list().entries : [];
          list.set({
            entries: [...held, ...withoutHeld(page, held)],
            offset: offset + limit,
            isFrontLoading: false,
            frontExhausted: page.length < limit,
            error: undefined,
          });
        },
        error: (error: unknown) => {
          list.update(held => ({ ...held, isFrontLoading: false, error }));
        },
      });
  }

  /** Unless cleared, the entries held stay until the new ones can replace them. */
  function restart({ clear = false } = {}): void {
    list.update(({ entries }) => ({ ...opening, entries: clear ? [] : entries }));
    load();
  }

  const source: PagedDataSource<T, Filter> = {
    entries: computed(() => list().entries),
    isFrontLoading: computed(() => list().isFrontLoading),
    frontExhausted: computed(() => list().frontExhausted),
    error: computed(() => list().error),
    restart,

    /** After an error this asks for the same page again. */
    seekFront() {
      const { isFrontLoading, frontExhausted } = list();
      if (isFrontLoading || frontExhausted) return;
      list.update(held => ({ ...held, isFrontLoading: true, error: undefined }));
      load();
    },

    updateFilter(wanted) {
      const isSame = JSON.stringify(wanted) === JSON.stringify(filter);
      filter = wanted;
      if (!isSame) restart();
    },
  };

  const unregister = inject(StreamManager).register(source, streamName);
  inject(DestroyRef).onDestroy(() => {
    unregister();
    running?.unsubscribe();
  });
  return source;
}

/** What is added to a list meanwhile moves entries from one page to the next. */
function withoutHeld<T>(page: readonly StreamEntry<T>[], held: readonly StreamEntry<T>[]) {
  const ids = new Set(held.map(({ itemId }) => itemId));
  return page.filter(({ itemId }) => !ids.has(itemId));
}
