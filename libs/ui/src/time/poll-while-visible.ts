import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, interval, merge } from 'rxjs';
import { SECOND } from './inject-now.ts';

/**
 * Calls `refresh` when the user returns to the page, and every `period` milliseconds, until the caller
 * is destroyed. Pauses while the page is in the background.
 */
export function pollWhileVisible(refresh: () => void, period = 10 * SECOND): void {
  const document = inject(DOCUMENT);
  merge(interval(period), fromEvent(document, 'visibilitychange'))
    .pipe(
      filter(() => !document.hidden),
      takeUntilDestroyed(),
    )
    .subscribe(refresh);
}
