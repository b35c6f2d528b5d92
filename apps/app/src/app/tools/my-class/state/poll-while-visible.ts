import { DOCUMENT, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent, interval, merge } from 'rxjs';
import { SECOND } from '#ui/time/inject-now.ts';

const POLL_PERIOD = 10 * SECOND;

/**
 * Calls `refresh` every 10 seconds and when the user returns to the page, until the caller is
 * destroyed. Pauses while the page is in the background.
 */
export function pollWhileVisible(refresh: () => void): void {
  const document = inject(DOCUMENT);
  merge(interval(POLL_PERIOD), fromEvent(document, 'visibilitychange'))
    .pipe(
      filter(() => !document.hidden),
      takeUntilDestroyed(),
    )
    .subscribe(refresh);
}
