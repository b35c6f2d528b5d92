import type { Signal } from '@angular/core';
import type { StreamEntry } from '#wire/live-list';

/** A list that grows as its end is read: what live lists and paged lists have in common. */
export interface ListSource<T> {
  readonly entries: Signal<readonly StreamEntry<T>[]>;
  readonly isFrontLoading: Signal<boolean>;
  /** There is nothing after the entries held. */
  readonly frontExhausted: Signal<boolean>;
  readonly error: Signal<unknown>;
  /** Asks for the next entries. Harmless while they load and after the last one. */
  seekFront(): void;
  /** Loads the list from its start, and tries again after an error. */
  restart(options?: { clear: boolean }): unknown;
}
