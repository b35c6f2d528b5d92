import { Injector, Service, inject } from '@angular/core';
import type { ContentFeedItemView } from '#generated/content_feed';
import { FirstPage } from '#platform/load/first-page.ts';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import { CONTENT_KINDS, kindOfView } from '#app/community/content/content-kind.ts';
import {
  type ContentFeedFilter,
  ContentFeedService,
} from '#app/community/content/content-feed-service.ts';
import { sessionSignal } from '#app/session/session-key.ts';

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
  private readonly kinds = inject(CONTENT_KINDS);
  private readonly firstPage = inject(FirstPage);
  private readonly injector = inject(Injector);
  private readonly page = sessionSignal<Promise<StreamEntry<ContentFeedItemView>[]> | undefined>(
    () => undefined,
  );

  constructor() {
    // The start may have led to another page. The feed is loaded anew when Home is opened later.
    void this.firstPage.shown.then(() => this.page.set(undefined));
  }

  start(): void {
    const page = this.injector.get(ContentFeedService).getContentFeed(FEED_PAGE);
    this.page.set(page);
    this.firstPage.content = page
      .then(entries =>
        Promise.all(
          entries.map(async ({ item }) => kindOfView(this.kinds, item.view)?.loadShortCard?.()),
        ),
      )
      // Home loads the code again, and reports a failure of either.
      .catch(() => undefined);
  }

  /** Returns the requested page once. */
  readonly take = () => {
    const page = this.page();
    this.page.set(undefined);
    return page;
  };
}
