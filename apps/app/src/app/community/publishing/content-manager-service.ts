/*
 * Connects the shared feed logic to two generated services, one for the Sorla's feed and one for
 * group feeds. The base class prepares the requests and handles the answers and errors; these
 * classes only send them and decide by the owner hash whether a placement is theirs.
 */
import { Service } from '@angular/core';
import type { ContentMetadata } from '#generated/content_base';
import { SorlaContent } from '#generated/services/sorla_content';
import { SorlaGroupContent } from '#generated/services/sorla_group_content';
import { grpcClient } from '#wire/client/grpc-client.ts';
import {
  type AddRequest,
  FeedContentManager,
  type MoveRequest,
  type PlacementContext,
} from './content-manager.ts';

/** Places content in the Sorla's feed. */
@Service()
export class SorlaContentManager extends FeedContentManager {
  private readonly client = grpcClient(SorlaContent);
  readonly name = 'SorlaContentManager';

  protected add(request: AddRequest) {
    return this.client.addContent(request);
  }

  /**
   * Ignores the group lookup that the base class also passes, so no metadata is requested for it.
   */
  protected move(request: MoveRequest) {
    return this.client.moveContent(request);
  }

  protected unpin(contentContextHash: string) {
    return this.client.unpinContent({ contentContextHash });
  }

  protected owns({ ownerSorlaHash }: ContentMetadata): boolean {
    return !!ownerSorlaHash;
  }
}

/** Places content in the group whose hash is the context. */
@Service()
export class GroupContentManager extends FeedContentManager {
  private readonly client = grpcClient(SorlaGroupContent);
  readonly name = 'GroupContentManager';

  protected add(request: AddRequest, context: PlacementContext) {
    // A null context becomes an empty string, because a string field of a protobuf message can't
    // hold null.
    return this.client.addContent({ ...request, sorlaGroupHash: context ?? '' });
  }

  /**
   * The lookup may need a metadata request if the caller gave no context, which is why it arrives
   * as a function and runs only here.
   */
  protected async move(request: MoveRequest, findGroupHash: () => Promise<string>) {
    return this.client.moveContent({ ...request, sorlaGroupHash: await findGroupHash() });
  }

  protected unpin(contentContextHash: string, sorlaGroupHash: string) {
    return this.client.unpinContent({ contentContextHash, sorlaGroupHash });
  }

  protected owns({ ownerGroupHash }: ContentMetadata): boolean {
    return !!ownerGroupHash;
  }
}
