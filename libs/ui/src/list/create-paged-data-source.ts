import { DestroyRef, computed, inject, signal } from '@angular/core';
import { type Subscription, switchMap, timer } from 'rxjs';
import { StreamManager } from '../stream-manager/stream-manager.ts';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import type { ListSource } from './list-source.ts';

interface PagedDataSourceOptions<T, Filter> {
  /** `StreamManager` restarts the list by this name. */
  readonly streamName?: string;
  /** How many entries a page has. One with fewer is the last. */
  readonly limit?: number;
  readonly filter: Filter;
  /**
   * For a list that entries leave while they stay on the page: how many of those are still in it, which is
   * where the next page begins. Defaults to all that were fetched.
   */
  readonly countPresent?: (filter: Filter) => number | undefined;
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
  countPresent,
  fetch,
}: PagedDataSourceOptions<T, Filter>): PagedDataSource<T, Filter> {
  const list = signal<PagedList<T>>({ ...opening, isFrontLoading: false, entries: [] });
  let running: Subscription | undefined;
  /** How many entries a list that starts over needs, so that its reader stays where they are. */
  let enough = 0;

  /** Pages that are still on their way from before are dropped. */
  function load(): void {
    const { offset } = list();
    const count = Math.max(1, Math.ceil(enough / limit));
    const fetchPages = () => {
      const first = offset && (countPresent?.(filter) ?? offset);
      const offsets = Array.from({ length: count }, (_, page) => first + page * limit);
      return Promise.all(offsets.map(at => fetch({ offset: at, limit, filter })));
    };
    running?.unsubscribe();
    running = timer(100)
      .pipe(switchMap(fetchPages))
      .subscribe({
        next: pages => {
          enough = 0;
          list.set({
            entries: pages.reduce(
              (held, page) => [...held, ...withoutHeld(page, held)],
              offset ? list().entries : [],
            ),
            offset: offset + count * limit,
            isFrontLoading: false,
            frontExhausted: pages.some(page => page.length < limit),
            error: undefined,
          });
        },
        error: (error: unknown) => {
          list.update(held => ({ ...held, isFrontLoading: false, error }));
        },
      });
  }

  /** Unless cleared, the entries held stay until the new ones can replace them. */
  function startOver(clear: boolean, keepsPlace: boolean): void {
    list.update(({ entries }) => ({ ...opening, entries: clear ? [] : entries }));
    enough = keepsPlace ? list().entries.length : 0;
    load();
  }

  const source: PagedDataSource<T, Filter> = {
    entries: computed(() => list().entries),
    isFrontLoading: computed(() => list().isFrontLoading),
    frontExhausted: computed(() => list().frontExhausted),
    error: computed(() => list().error),
    restart: options => startOver(options?.clear ?? false, true),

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
      if (!isSame) startOver(false, false);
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
