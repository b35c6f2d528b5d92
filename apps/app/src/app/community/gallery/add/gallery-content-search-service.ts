/*
 * Finds content that can be tagged by asking two streams at once, the search and the content feed,
 * and merging their first items into one list. `takeFirst` turns each live stream into a promise
 * and closes it as soon as it has an answer. `toOption` then reduces the cards to what the tag
 * search needs and drops those that can't be tagged.
 */
import { Injector, Service, effect, inject, untracked } from '@angular/core';
import { eventDays } from '#domain/event/event-time.ts';
import type { ContentFeedItemView } from '#generated/content_feed';
import { ContentFeed } from '#generated/services/content_feed';
import { ContentSearch } from '#generated/services/content_search';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import {
  type ClientStreamControl,
  createClientStreamControl,
} from '#wire/live-list/create-client-stream-control.ts';

/** A content item that can be tagged in a photo. */
export interface ContentTagOption {
  readonly contentHash: string;
  readonly previewTitle: string;
  readonly imageUrl: string;
  /** The day on which an event starts. */
  readonly day?: Date | undefined;
}

interface ContentQuery {
  readonly query: string;
  readonly contentType?: string | readonly string[];
  /** The hashes of groups. */
  readonly group?: string | readonly string[];
}

@Service()
export class GalleryContentSearchService {
  private readonly feed = grpcClient(ContentFeed);
  private readonly injector = inject(Injector);
  private readonly search = grpcClient(ContentSearch);

  /** What matches the text, then the newest content of the same types and groups. */
  async findContent({ query, contentType, group }: ContentQuery): Promise<ContentTagOption[]> {
    // Accepts a single value, a list or nothing: 'A' stays 'A', ['A', 'B'] becomes 'A,B', and
    // undefined becomes an empty string, which leaves the key out of the filter below.
    const types = [contentType ?? []].flat().join();
    const groupHashes = [group ?? []].flat().join();
    const filter = { ...(types && { contentType: types }), ...(groupHashes && { groupHashes }) };
    const { search, searchControl } = this.search;
    const { streamContentFeed, streamContentFeedControl } = this.feed;
    // The feed gets the same filter but no query, so it offers suggestions even if the text
    // matches nothing. If either stream fails, the whole search rejects.
    const [found, newest] = await Promise.all([
      this.takeFirst(
        createClientStreamControl(searchControl, search, { ...filter, query }, ({ item }) =>
          item.case === 'feedItem' ? item.value : undefined,
        ),
      ),
      this.takeFirst(
        createClientStreamControl(streamContentFeedControl, streamContentFeed, filter),
      ),
    ]);
    // Search hits come before the newest items. Entries that aren't feed items arrive as undefined
    // and vanish here, like cards for which `toOption` returns nothing.
    const options = [...found, ...newest].flatMap(item => (item ? (toOption(item) ?? []) : []));
    const hashes = options.map(({ contentHash }) => contentHash);
    // Keeps the first occurrence of each hash, so an item found by both streams stays at its place
    // among the search hits.
    return options.filter(({ contentHash }, index) => hashes.indexOf(contentHash) === index);
  }

  /** Returns the first items of a list. */
  private takeFirst<T>(list: ClientStreamControl<T>): Promise<T[]> {
    return new Promise((resolve, reject) => {
      const watch = effect(
        () => {
          const [error, entries] = [list.error(), list.entries()];
          // Keeps waiting until there is an error, an entry or the certainty that the list is
          // empty. An exhausted list without entries resolves to an empty array.
          if (!error && !entries.length && !list.frontExhausted()) return;
          if (error) reject(error);
          else resolve(entries.map(({ item }) => item));
          // One answer is enough, so the stream and the effect both end here. `untracked` keeps
          // signals read by `close` from becoming dependencies of the effect.
          untracked(() => list.close());
          watch.destroy();
        },
        { injector: this.injector },
      );
      // Starts the loading; the effect above only watches.
      list.seekFront();
    });
  }
}

function toOption({ view }: ContentFeedItemView): ContentTagOption | undefined {
  // The view is one of several card types. All fields are optional here because a given type may
  // lack some of them.
  const card = view.value as
    | {
        contentHash?: string;
        title?: string;
        featuredImage?: Parameters<typeof getImageUrl>[0];
        startTimestamp?: bigint;
        allDay?: boolean;
      }
    | undefined;
  // Without a hash the item can't be tagged, and without a title it can't be shown.
  if (!card?.contentHash || !card.title) return undefined;
  return {
    contentHash: card.contentHash,
    previewTitle: stripHtml(card.title),
    imageUrl: getImageUrl(card.featuredImage, ['preview', 'cardbanner']),
    day: eventDays(card.startTimestamp, undefined, card.allDay)?.first,
  };
}
