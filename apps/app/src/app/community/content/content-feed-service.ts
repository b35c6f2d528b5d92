import { Service } from '@angular/core';
import type { ContentFeedItemView } from '#generated/content_feed';
import { ContentFeed } from '#generated/services/content_feed';
import { grpcClient } from '#wire/client/grpc-client.ts';
import type { StreamEntry } from '#wire/live-list/item-list.ts';
import { toStreamFilter } from '#wire/live-list/to-stream-filter.ts';

/** Several content types or group hashes are separated by commas. */
export type ContentFeedFilter = Partial<
  Record<'contentType' | 'groupHashes' | 'query', string> &
    Record<'filterByCurrentUser' | 'deletedOnly', boolean>
>;

@Service()
export class ContentFeedService {
  private readonly client = grpcClient(ContentFeed);

  /** Loads one page for `createPagedDataSource`. The ID of an entry is its context hash. */
  readonly getContentFeed = async (page: {
    readonly offset: number;
    readonly limit: number;
    readonly filter: ContentFeedFilter;
  }): Promise<StreamEntry<ContentFeedItemView>[]> => {
    const { offset, limit, filter } = page;
    const request = { offset, limit, streamFilter: toStreamFilter(filter) };
    const { items } = await this.client.getContentFeed(request);
    return items.map(({ item, itemMetadata }) => ({
      itemId: itemMetadata?.id || (item?.contentContextHash?.value ?? ''),
      item: item!,
    }));
  };
}
