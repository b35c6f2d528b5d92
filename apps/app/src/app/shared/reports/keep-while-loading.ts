import { type ResourceRef, type Signal, linkedSignal } from '@angular/core';

/** The resource's value. The previous one stays while the next one loads, and goes if that fails. */
export function keepWhileLoading<T>(source: ResourceRef<T>): Signal<T | undefined> {
  return linkedSignal<ReturnType<typeof source.snapshot>, T | undefined>({
    source: source.snapshot,
    computation: (snapshot, previous) =>
      snapshot.status === 'error' ? undefined : (snapshot.value ?? previous?.value),
  });
}
