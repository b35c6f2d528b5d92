import { Injector, Service, effect, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { ContentFeedItemView } from '#generated/content_feed';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import { type ContentKind, kindOfView } from '#app/community/content/content-kind.ts';
import {
  type ContentFeedFilter,
  ContentFeedService,
} from '#app/community/content/content-feed-service.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { HomeRoute } from './home-constants.ts';

const FEED_URL = `/${HomeRoute.ROOT}/${HomeRoute.FEED}`;

export const FEED_PAGE = {
  offset: 0,
  limit: 10,
  filter: { deletedOnly: false } satisfies ContentFeedFilter,
};

/**
 * Loads the first page of the feed and the code of its cards during the start-up, before Home is drawn and
 * takes it over.
 */
@Service()
export class EarlyFeed {
  private readonly injector = inject(Injector);
  private readonly page = sessionSignal<Promise<StreamEntry<ContentFeedItemView>[]> | undefined>(
    () => undefined,
  );

  constructor() {
    const router = inject(Router);
    effect(() => {
      // The start may have led to another page. The feed is loaded anew when Home is opened later.
      const url = router.lastSuccessfulNavigation()?.finalUrl?.toString();
      if (url && !url.startsWith(FEED_URL)) this.page.set(undefined);
    });
  }

  /** Resolves when the cards can be drawn. */
  async start(kinds: readonly ContentKind[]): Promise<void> {
    const page = this.injector.get(ContentFeedService).getContentFeed(FEED_PAGE);
    this.page.set(page);
    const loadCard = async ({ item }: StreamEntry<ContentFeedItemView>) =>
      kindOfView(kinds, item.view)?.loadShortCard?.();
    await Promise.all((await page).map(loadCard));
  }

  /** Returns the requested page once. */
  readonly take = () => {
    const page = this.page();
    this.page.set(undefined);
    return page;
  };
}
