/*
 * Answers what is known about an address, from storage if the entry is fresh enough and from the
 * backend otherwise. A new answer is stored with the current time before it is returned, and that
 * time decides how long it is reused. A failed request stores nothing, so the next call asks
 * again.
 */
import { InjectionToken, Service, inject } from '@angular/core';
import { isFresh } from '#domain/date/is-fresh.ts';
import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { SiteMetadata } from '#generated/metadata_scraper';
import { MetadataScraper } from '#generated/services/metadata_scraper';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { MemoryCachedStorage } from '#platform/storage/memory-cached-storage.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';

const KEPT_IN_MEMORY = 5 * 60 * 1000;
const FRESH_FOR = 24 * 60 * 60 * 1000;

/**
 * The response carries hidden beside the site's metadata, not in it. The two are joined here so
 * that they are stored and returned as one object.
 */
type UrlMetadata = PlainMessage<SiteMetadata> & { readonly hidden: boolean };

const URL_METADATA_STORAGE = new InjectionToken('URL metadata storage', {
  factory: () =>
    new MemoryCachedStorage<{ storedDate: number; urlMetadata: UrlMetadata }>(
      inject(KeyValueStore),
      'urlMetadata',
      KEPT_IN_MEMORY,
    ),
});

/** Loads details about web addresses from the backend. Each address is requested once a day. */
@Service()
export class UrlMetadataService {
  private readonly client = grpcClient(MetadataScraper);
  private readonly storage = inject(URL_METADATA_STORAGE);

  async get(url: string): Promise<UrlMetadata> {
    const stored = await this.storage.getItem(url);
    // A missing entry and one older than 24 hours are handled alike: both are fetched and
    // overwritten.
    if (stored && isFresh(stored.storedDate, FRESH_FOR)) return stored.urlMetadata;

    const urlMetadata = await this.fetchUrlMetadata(url);
    await this.storage.setItem(url, { storedDate: Date.now(), urlMetadata });
    return urlMetadata;
  }

  async fetchUrlMetadata(url: string): Promise<UrlMetadata> {
    const { siteMetadata, hidden } = await this.client.get({ url });
    if (!siteMetadata) throw new Error('Server responded without site metadata');
    // Drops the two fields that the protobuf library adds to its messages, so that only plain data
    // goes into the storage.
    const { $typeName, $unknown, ...fields } = siteMetadata;
    return { ...fields, hidden };
  }
}
