import { type ResourceRef, type Signal, linkedSignal } from '@angular/core';

/**
 * The resource's value. While it reloads, the previous value stays. After a failure there is none.
 */
export function keepWhileLoading<T>(source: ResourceRef<T>): Signal<T | undefined> {
  return linkedSignal<ReturnType<typeof source.snapshot>, T | undefined>({
    source: source.snapshot,
    computation: (snapshot, previous) =>
      snapshot.status === 'error' ? undefined : (snapshot.value ?? previous?.value),
  });
}
