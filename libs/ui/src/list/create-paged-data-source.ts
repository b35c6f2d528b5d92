import { DestroyRef, computed, inject, signal } from '@angular/core';
import { type Subscription, switchMap, timer } from 'rxjs';
import { StreamManager } from '../stream-manager/stream-manager.ts';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import type { ListSource } from './list-source.ts';

interface PagedDataSourceOptions<T, Filter> {
  /** The name under which `StreamManager` can reload the list. */
  readonly streamName?: string;
  /** Keeps the entries, and with them the reader's place, also while that name reloads. */
  readonly keepsEntries?: boolean;
  /** The number of entries on a page. A page with fewer entries is the last one. */
  readonly limit?: number;
  readonly filter: Filter;
  /**
   * For a list whose entries can disappear from it while they stay on the screen. Returns how many
   * entries are still in it, which is where the next page begins. Defaults to all fetched entries.
   */
  readonly countPresent?: (filter: Filter) => number | undefined;
  readonly fetch: (page: {
    readonly offset: number;
    readonly limit: number;
    readonly filter: Filter;
  }) => Promise<readonly StreamEntry<T>[]>;
  /** Returns the first page if it was requested before the list was created. */
  readonly takeFirstPage?: () => Promise<readonly StreamEntry<T>[]> | undefined;
}

export interface PagedDataSource<T, Filter> extends ListSource<T> {
  /** Loads the list with the filter, unless it is the current one. */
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

/** A list that is fetched page by page. It ends with the component or service that creates it. */
export function createPagedDataSource<T, Filter>({
  streamName,
  keepsEntries = false,
  limit = 10,
  filter,
  countPresent,
  fetch,
  takeFirstPage,
}: PagedDataSourceOptions<T, Filter>): PagedDataSource<T, Filter> {
  const list = signal<PagedList<T>>({ ...opening, isFrontLoading: false, entries: [] });
  const shownFilter = signal(filter);
  let running: Subscription | undefined;
  /** The minimum number of entries to load. After a restart, it lets the user keep their position. */
  let enough = 0;

  /** Loads the next pages, and cancels a load that is still running. */
  function load(requested?: Promise<readonly StreamEntry<T>[]>): void {
    const { offset } = list();
    const count = Math.max(1, Math.ceil(enough / limit));
    const present = () => countPresent?.(filter) ?? offset;
    let expected = 0;
    const fetchPages = () => {
      expected = present();
      const first = Math.min(offset, expected);
      const offsets = Array.from({ length: count }, (_, page) => first + page * limit);
      return Promise.all(offsets.map(at => fetch({ offset: at, limit, filter })));
    };
    running?.unsubscribe();
    running = timer(requested ? 0 : 100)
      .pipe(switchMap(() => (requested ? Promise.all([requested]) : fetchPages())))
      .subscribe({
        next: pages => {
          // Entries have left the list since the request, so the page may begin too far down.
          if (present() < expected) {
            load();
            return;
          }
          shownFilter.set(filter);
          const known = offset ? list().entries : [];
          const entries = pages.reduce(
            (held, page) => [...held, ...withoutHeld(page, held)],
            known,
          );
          // If all were known, the next load has to reach further, or it would bring the same ones again.
          enough = expected < offset && entries.length === known.length ? (count + 1) * limit : 0;
          list.set({
            entries,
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

  /** Keeps the current entries until new ones can replace them, unless `clear` is set. */
  function startOver(clear: boolean, keepsPlace: boolean): void {
    list.update(({ entries }) => ({ ...opening, entries: clear ? [] : entries }));
    enough = keepsPlace ? (countPresent?.(filter) ?? list().entries.length) : 0;
    load();
  }

  const source: PagedDataSource<T, Filter> = {
    entries: computed(() => list().entries),
    isFrontLoading: computed(() => list().isFrontLoading),
    frontExhausted: computed(() => list().frontExhausted),
    error: computed(() => list().error),
    shownFilter,
    restart: options => startOver(!keepsEntries && !!options?.clear, true),

    /** After an error, requests the same page again. */
    seekFront() {
      const { offset, isFrontLoading, frontExhausted } = list();
      if (isFrontLoading || frontExhausted) return;
      list.update(held => ({ ...held, isFrontLoading: true, error: undefined }));
      load(offset ? undefined : takeFirstPage?.());
    },

    updateFilter(wanted) {
      if (JSON.stringify(wanted) === JSON.stringify(filter)) return;
      filter = wanted;
      startOver(false, false);
    },
  };

  const unregister = inject(StreamManager).register(source, streamName);
  inject(DestroyRef).onDestroy(() => {
    unregister();
    running?.unsubscribe();
  });
  return source;
}

/**
 * Entries that are added to the list meanwhile shift others to the next page, so skip those that
 * are already loaded.
 */
function withoutHeld<T>(page: readonly StreamEntry<T>[], held: readonly StreamEntry<T>[]) {
  const ids = new Set(held.map(({ itemId }) => itemId));
  return page.filter(({ itemId }) => !ids.has(itemId));
}
