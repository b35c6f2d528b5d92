import { type Signal, computed, linkedSignal } from '@angular/core';
import { SECOND, injectNow } from '#ui/time/inject-now.ts';

const SECONDS_UNUSED = 30;

/**
 * The seconds until an abandoned dialog or step closes. They restart when a signal that `use` reads
 * changes.
 */
export function injectSecondsLeft(use: () => unknown): Signal<number> {
  const now = injectNow();
  const usedAt = linkedSignal({ source: () => [use()], computation: () => Date.now() });
  return computed(() => {
    const passed = Math.max(0, Math.floor((+now() - usedAt()) / SECOND));
    return Math.max(0, SECONDS_UNUSED - passed);
  });
}
