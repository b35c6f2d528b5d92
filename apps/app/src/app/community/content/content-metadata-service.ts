import { Service, inject } from '@angular/core';
import type { ContentMetadata } from '#generated/content_base';
import { Content } from '#generated/services/content';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { ContentEvents } from './content-events.ts';

interface MetadataOptions {
  readonly contentHash?: string | undefined;
  readonly contentContextHash?: string | undefined;
}

/**
 * Loads facts about content that its cards don't contain. If both hashes are given, the context
 * hash is used.
 */
@Service()
export class ContentMetadataService {
  private readonly client = grpcClient(Content);
  private readonly cache = sessionSignal<ContentMetadata[]>(() => []);

  constructor() {
    inject(ContentEvents).onContentDeleted.subscribe(({ contentContextHash }) =>
      this.clearContentMetadata(contentContextHash),
    );
  }

  async fetchContentMetadata(options: MetadataOptions): Promise<ContentMetadata> {
    return this.client.getContentMetadata({ query: toQuery(options) });
  }

  async getContentMetadata(options: MetadataOptions): Promise<ContentMetadata> {
    const query = toQuery(options);
    const cache = this.cache();
    const cached = cache.find(metadata => metadata[query.case] === query.value);
    if (cached) return cached;
    const metadata = await this.fetchContentMetadata(options);
    // Adds to the list that existed before the call. Clearing replaces that list, so an outdated
    // answer isn't kept.
    cache.push(metadata);
    return metadata;
  }

  /** Removes the content with this content hash or context hash from the cache. */
  clearContentMetadata(hash: string): void {
    this.cache.update(cache =>
      cache.filter(one => one.contentHash !== hash && one.contentContextHash !== hash),
    );
  }
}

function toQuery({ contentHash, contentContextHash }: MetadataOptions) {
  if (contentContextHash) return { case: 'contentContextHash', value: contentContextHash } as const;
  if (contentHash) return { case: 'contentHash', value: contentHash } as const;
  throw new Error(
    'Invalid get content metadata options. Must supply contentHash or contentContextHash',
  );
}
