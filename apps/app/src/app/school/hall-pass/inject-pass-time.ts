import { type Signal, computed } from '@angular/core';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { injectNow } from '#ui/time/inject-now.ts';

/**
 * Like `injectNow`, for whatever compares a hall pass with the current time. It is also right on a
 * device whose clock is some minutes wrong.
 */
export function injectPassTime(): Signal<Date> {
  const now = injectNow();
  return computed(() => correctedTime(now()));
}
