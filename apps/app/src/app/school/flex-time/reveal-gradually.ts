import { type Signal, computed, effect, signal } from '@angular/core';

const STEP = 8;

/** Draws a list a few items at a time, so that the page answers meanwhile on slow machines too. */
export function revealGradually<T>(items: Signal<readonly T[]>): Signal<readonly T[]> {
  const limit = signal(STEP);
  effect(onCleanup => {
    if (limit() >= items().length) return;
    const timer = setTimeout(() => limit.update(count => count + STEP));
    onCleanup(() => clearTimeout(timer));
  });
  return computed(() => items().slice(0, limit()));
}
