import { Location } from '@angular/common';
import { Injector, inject } from '@angular/core';
import { take } from 'rxjs';
import { Identity } from '#platform/identity/identity.ts';
import { FirstPage } from '#platform/load/first-page.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { hasFeed } from '../community/home/has-feed.ts';

export const loadFrame = () => import('../shell/layout/layout-component.ts');

/** Fetches the frame's code while a stored session is being restored, before the router asks for it. */
export function prefetchFrame(): void {
  inject(Identity)
    .claims$.pipe(take(1))
    .subscribe(claims => {
      if (claims) prefetch(loadFrame());
    });
}

/**
 * Fetches the code of the first page together with the frame's, and the feed for those who start with it.
 * Otherwise, the router would wait for the frame before it asks for the page, and the browser would wait for
 * the page before it asks for what that imports.
 */
export function prefetchFirstPage(): void {
  if (!inject(AuthInfoService).authInfo()) return;
  const injector = inject(Injector);
  const path = inject(Location).path();
  // Other pages need the code of Home too.
  prefetch(import('../community/home/home-routes.ts'));
  const isHome = /^\/?(home\b.*)?$/.test(path) && hasFeed();
  if (!isHome) {
    // One module from each of the files into which the build merges what the other pages share.
    prefetch(import('./startup-service.ts'));
    prefetch(import('../community/events/cards/sl-short-event-card-component.ts'));
    prefetch(import('../community/events/calendar/events-calendar-page-component.ts'));
    return;
  }
  const isFeed = /^\/?(home(\/feed)?)?([?(].*)?$/.test(path);
  if (!isFeed) return;
  inject(FirstPage).content = Promise.all([
    import('../community/home/early-feed.ts'),
    import('../frame-routes.ts'),
  ])
    .then(([{ EarlyFeed }, { ContentKindRegistry }]) =>
      injector.get(EarlyFeed).start(ContentKindRegistry),
    )
    // Home loads the feed and its code again, and reports a failure of either.
    .catch(() => undefined);
}

/** Whoever needs the code loads it again, and reports a failure. */
function prefetch(code: Promise<unknown>): void {
  code.catch(() => undefined);
}
