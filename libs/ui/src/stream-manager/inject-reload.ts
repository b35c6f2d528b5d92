import { type ResourceRef, effect, signal, untracked } from '@angular/core';

export interface Reloadable {
  readonly isLoading?: () => boolean;
  reload(): unknown;
}

/**
 * Returns a function that reloads the target, after the load that is running, if there is one. A
 * resource ignores `reload` while it is loading, but its answer may be older than the change.
 */
export function injectNextReload(target: Reloadable): () => void {
  const isDue = signal(false);
  effect(() => {
    if (!isDue() || target.isLoading?.()) return;
    isDue.set(false);
    untracked(() => target.reload());
  });
  return () => (target.isLoading?.() ? isDue.set(true) : target.reload());
}

/**
 * Returns a function that reloads the resource after the user's own change. It ends a running
 * refresh, whose answer may be older. The present value stays until the new answer.
 */
export function injectReload<T>(source: ResourceRef<T>): () => void {
  const reloadNext = injectNextReload(source);
  return () => {
    // A first load must end by itself, also a new try after a failure. Until then, there is no value
    // to keep.
    const isRefreshing = source.status() === 'reloading' && !source.error();
    if (isRefreshing) source.set(source.value());
    reloadNext();
  };
}
