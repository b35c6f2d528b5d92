import { type Signal, computed } from '@angular/core';
import { isEqual, startOfDay } from 'date-fns';
import { MINUTE, injectNow } from './inject-now.ts';

/** The start of the current day. It changes at midnight, for pages that stay open until the next day. */
export function injectToday(): Signal<Date> {
  const now = injectNow(MINUTE);
  return computed(() => startOfDay(now()), { equal: isEqual });
}
