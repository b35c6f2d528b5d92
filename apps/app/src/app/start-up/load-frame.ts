import { Location } from '@angular/common';
import { Injector, inject } from '@angular/core';
import { take } from 'rxjs';
import { Identity } from '#platform/identity/identity.ts';
import { FirstPage } from '#platform/load/first-page.ts';
import { hasFeed } from '../community/home/has-feed.ts';

export const loadFrame = () => import('../shell/layout/layout-component.ts');

/** Fetches the frame's code while a stored session is being restored, before the router asks for it. */
export function prefetchFrame(): void {
  inject(Identity)
    .claims$.pipe(take(1))
    .subscribe(claims => {
      // The router loads it again and reports a failure.
      if (claims) loadFrame().catch(() => undefined);
    });
}

/** Fetches the code of Home together with the frame's, and the feed, for those who start there. */
export function prefetchHome(): void {
  const injector = inject(Injector);
  const path = inject(Location).path();
  const isHome = /^\/?(home\b.*)?$/.test(path);
  if (!isHome || !hasFeed()) return;
  import('../community/home/home-routes.ts').catch(() => undefined);
  const isFeed = /^\/?(home(\/feed)?)?([?(].*)?$/.test(path);
  if (!isFeed) return;
  inject(FirstPage).content = import('../community/home/early-feed.ts')
    .then(({ EarlyFeed }) => injector.get(EarlyFeed).start())
    // Home loads the feed and its code again, and reports a failure of either.
    .catch(() => undefined);
}
