import { DestroyRef, inject } from '@angular/core';
import { Subject, debounceTime, exhaustMap, firstValueFrom, share, tap } from 'rxjs';
import { RunningSaves } from '#ui/failure/running-saves.ts';

const TYPING_PAUSE = 300;

/**
 * Returns a function to call whenever the user types. `save` runs when typing pauses, or when the
 * calling component is destroyed. Until then the change counts as being saved, so that a reload asks
 * first.
 */
export function saveWhenTypingPauses(save: () => unknown): () => void {
  const saves = inject(RunningSaves);
  const typing = new Subject<void>();
  const saved = typing.pipe(debounceTime(TYPING_PAUSE), tap(save), share());
  saved.subscribe();
  typing.pipe(exhaustMap(() => saves.add(firstValueFrom(saved)))).subscribe();
  inject(DestroyRef).onDestroy(() => typing.complete());
  return () => typing.next();
}
