/*
 * Provides the gRPC client through which the search list streams its results.
 */
import { Service } from '@angular/core';
import { ContentSearch } from '#generated/services/content_search';
import { grpcClient } from '#wire/client/grpc-client.ts';

@Service()
export class ContentSearchService {
  /** For `sl-stream-scroller`. */
  readonly client = grpcClient(ContentSearch);
}
