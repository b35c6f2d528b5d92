import { Service } from '@angular/core';
import type { RepublishResponse } from '#generated/post';
import { Publisher } from '#generated/services/publisher';
import { type MessageStream, grpcClient } from '#wire/client/grpc-client.ts';

@Service()
export class PublisherService {
  private readonly publisher = grpcClient(Publisher);

  /**
   * Publishes content, a Sorla or a special target again, and emits the progress. Close the stream
   * to stop listening.
   */
  republish(hash: string): MessageStream<RepublishResponse> {
    return this.publisher.republish({ hash });
  }
}
