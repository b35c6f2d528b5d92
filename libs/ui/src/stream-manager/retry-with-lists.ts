import { DestroyRef, inject } from '@angular/core';
import { StreamManager } from './stream-manager.ts';

/**
 * Tries a failed load again when all lists reload, as they do when the connection returns. Otherwise
 * "There is no connection" would stay beside them.
 */
export function retryWithLists(hasFailed: () => boolean, reload: () => unknown): void {
  // Waits for the others, because something that `refreshOn` reloads would load twice.
  const restart = () => Promise.resolve().then(() => hasFailed() && reload());
  inject(DestroyRef).onDestroy(inject(StreamManager).register({ restart }));
}
