import type { Signal } from '@angular/core';
import type { StreamEntry } from '#wire/live-list/item-list.ts';

/** The common interface of live lists and paged lists, which load more as the user scrolls. */
export interface ListSource<T> {
  readonly entries: Signal<readonly StreamEntry<T>[]>;
  readonly isFrontLoading: Signal<boolean>;
  /** True once the last entry has loaded. */
  readonly frontExhausted: Signal<boolean>;
  readonly error: Signal<unknown>;
  /** The filter of the entries. Undefined if they can't be filtered. */
  readonly shownFilter?: Signal<unknown>;
  /** Loads the next entries. Does nothing during a load or after the last entry. */
  seekFront(): void;
  /** Reloads the list from its start. After an error, it tries again. */
  restart(options?: { clear: boolean }): unknown;
}
