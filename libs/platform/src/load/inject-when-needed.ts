import { Injector, type ProviderToken, inject } from '@angular/core';
import { FirstPage } from './first-page.ts';

/**
 * A service that loads by itself once the first page is shown, or earlier when somebody asks for it.
 * After a failure, as without a connection, the next who asks tries again.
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

/** Safari knows no idle time. */
const requestIdle = (callback: () => void) =>
  'requestIdleCallback' in globalThis ? requestIdleCallback(callback) : setTimeout(callback, 200);
