import { Location } from '@angular/common';
import { Injector, inject } from '@angular/core';
import { FirstPage } from '#platform/load/first-page.ts';
import { TabSession } from '#app/core/tabs/tab-session.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { hasFeed } from '../community/home/has-feed.ts';

export const loadFrame = () => import('../shell/layout/layout-component.ts');

/**
 * Fetches the code that every signed-in person needs. The hosted services restore a stored session with calls, so
 * this doesn't wait for them.
 */
export function prefetchFrame(): void {
  if (!inject(TabSession).activePerson()) return;
  prefetch(loadFrame());
  // Other pages need the code of Home too.
  prefetch(import('../community/home/home-routes.ts'));
  prefetch(import('../session/auth/restored-session.ts'));
}

/**
 * Fetches the code of the first page, and the feed for those who start with it.
 * Otherwise, the router would wait for the frame before it asks for the page, and the browser would wait for
 * the page before it asks for what that imports.
 */
export function prefetchFirstPage(): void {
  if (!inject(AuthInfoService).authInfo()) return;
  const injector = inject(Injector);
  const path = inject(Location).path();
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
