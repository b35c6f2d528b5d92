import { Injector, type ProviderToken, inject } from '@angular/core';
import { FirstPage } from './first-page.ts';

/**
 * Returns a getter for a lazily loaded service. Its code is prefetched once the first page is shown, or
 * loaded by an earlier call. After a failed load, the next call tries again.
 */
export function injectWhenNeeded<T>(load: () => Promise<ProviderToken<T>>): () => Promise<T> {
  const injector = inject(Injector);
  let loading: Promise<T> | undefined;
  const get = () =>
    (loading ??= load().then(
      token => injector.get(token),
      (reason: unknown) => {
        loading = undefined;
        throw reason;
      },
    ));
  void inject(FirstPage).shown.then(() => requestIdle(() => void get().catch(() => undefined)));
  return get;
}

/** Safari has no `requestIdleCallback`. */
const requestIdle = (callback: () => void) =>
  'requestIdleCallback' in globalThis ? requestIdleCallback(callback) : setTimeout(callback, 200);
