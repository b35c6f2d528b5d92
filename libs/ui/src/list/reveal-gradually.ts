import { type Signal, computed, effect, linkedSignal } from '@angular/core';
import { afterPaint } from './after-paint.ts';

const STEP = 8;

/**
 * Renders a list a few items at a time, so that the page stays responsive on slow machines. It
 * starts over when `subject` changes, for example the month to which the items belong.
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
