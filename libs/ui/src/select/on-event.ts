import type { Signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { EMPTY, type Observable, switchMap } from 'rxjs';

/** Follows the events of an input for as long as the component lives. */
export function onEvent(events: Signal<Observable<unknown> | undefined>, act: () => void): void {
  toObservable(events)
    .pipe(
      switchMap(stream => stream ?? EMPTY),
      takeUntilDestroyed(),
    )
    .subscribe(act);
}
