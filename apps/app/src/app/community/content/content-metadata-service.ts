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

/** The facts about content that its cards do not carry. The context hash wins over the content hash. */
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
    // Clearing replaces the list, so an answer that a change has overtaken is not kept.
    cache.push(metadata);
    return metadata;
  }

  /** Forgets the content that has this content hash or context hash, under both. */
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
