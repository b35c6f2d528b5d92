import { DestroyRef, inject } from '@angular/core';
import { type Reloadable, injectNextReload } from './inject-reload.ts';
import { StreamManager } from './stream-manager.ts';

/**
 * Reloads resources, report tables or caches when `StreamManager` restarts one of the names, until the
 * calling component or service is destroyed: `refreshOn(PEOPLE_CHANGED, this.table, this.stats)`.
 */
export function refreshOn(
  names: string | readonly string[],
  ...targets: readonly Reloadable[]
): void {
  for (const target of targets) {
    const restart = injectNextReload(target);
    inject(DestroyRef).onDestroy(inject(StreamManager).register({ restart }, names));
  }
}
