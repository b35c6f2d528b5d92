import { type Signal, computed, effect, linkedSignal } from '@angular/core';
import { afterPaint } from './after-paint.ts';

const STEP = 8;

/**
 * Draws a list a few items at a time, so that the page answers meanwhile on slow machines too. It starts over
 * when `subject` changes, such as the month that the items belong to.
 */
export function revealGradually<T>(
  items: Signal<readonly T[]>,
  step = STEP,
  subject: () => unknown = () => undefined,
): Signal<readonly T[]> {
  const limit = linkedSignal<{ length: number; subject: unknown }, number>({
    source: () => ({ length: items().length, subject: subject() }),
    computation: (now, before) =>
      before?.source.subject === now.subject && before
        ? Math.min(before.value, Math.max(now.length, step))
        : step,
  });
  effect(onCleanup => {
    if (limit() >= items().length) return;
    onCleanup(afterPaint(() => limit.update(count => count + step)));
  });
  return computed(() => items().slice(0, limit()));
}
