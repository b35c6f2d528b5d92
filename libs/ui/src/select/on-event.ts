import type { Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, type Observable, switchMap } from 'rxjs';

/** Calls `act` for each event of an input's observable, until the component is destroyed. */
export function onEvent(events: Signal<Observable<unknown> | undefined>, act: () => void): void {
  toObservable(events)
    .pipe(
      switchMap(stream => stream ?? EMPTY),
      takeUntilDestroyed(),
    )
    .subscribe(act);
}
