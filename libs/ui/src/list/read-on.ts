import { effect, untracked } from '@angular/core';
import type { ListSource } from './list-source.ts';

/** Opens a list, and loads more when at most `threshold` entries follow the visible ones. */
export function readOn(
  source: () => ListSource<unknown>,
  lastVisible: () => number,
  threshold: () => number,
): void {
  effect(() => {
    const { entries, error } = source();
    const isNearEnd = lastVisible() >= entries().length - 1 - threshold();
    if (isNearEnd && !error()) untracked(() => source().seekFront());
  });
}
