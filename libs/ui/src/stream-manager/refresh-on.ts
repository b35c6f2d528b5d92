import { DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { StreamManager } from './stream-manager.ts';

interface Reloadable {
  readonly isLoading?: () => boolean;
  reload(): unknown;
}

/**
 * Reloads resources, report tables or caches when `StreamManager` restarts `name`, until the
 * calling component or service is destroyed: `refreshOn(PEOPLE_CHANGED, this.table, this.stats)`.
 */
export function refreshOn(name: string, ...targets: readonly Reloadable[]): void {
  for (const target of targets) {
    // A resource ignores `reload` while it is loading, but its answer may be older than the change.
    // So it reloads afterwards.
    const isDue = signal(false);
    effect(() => {
      if (!isDue() || target.isLoading?.()) return;
      isDue.set(false);
      untracked(() => target.reload());
    });
    const restart = () => (target.isLoading?.() ? isDue.set(true) : target.reload());
    inject(DestroyRef).onDestroy(inject(StreamManager).register({ restart }, name));
  }
}
