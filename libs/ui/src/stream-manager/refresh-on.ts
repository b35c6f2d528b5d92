import { DestroyRef, inject } from '@angular/core';
import { StreamManager } from './stream-manager.ts';

/**
 * Reloads resources, report tables or caches whenever `StreamManager` restarts `name`, until the
 * calling component or service is destroyed: `refreshOn(PEOPLE_CHANGED, this.table, this.stats)`.
 */
export function refreshOn(name: string, ...targets: readonly { reload(): unknown }[]): void {
  const restart = () => {
    for (const target of targets) target.reload();
  };
  inject(DestroyRef).onDestroy(inject(StreamManager).register({ restart }, name));
}
