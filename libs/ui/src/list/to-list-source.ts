import { type Signal, computed, signal } from '@angular/core';
import type { ListSource } from './list-source.ts';

/** Converts an array to a source for `sl-virtual-feed`. */
export const toListSource = <T>(
  items: Signal<readonly T[]>,
  idOf: (item: T) => string,
): ListSource<T> => ({
  entries: computed(() => items().map(item => ({ item, itemId: idOf(item) }))),
  isFrontLoading: signal(false),
  frontExhausted: signal(true),
  error: signal(undefined),
  seekFront: () => undefined,
  restart: () => undefined,
});
