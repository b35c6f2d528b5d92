/*
 * Adds content to a program or moves it there with a single remote call, and returns the placement
 * in the shape that the other places use. The context hash is missing from that call's answer, so
 * it is looked up afterwards in the content's metadata, but only when there is a moderation result
 * to go with it.
 */
import { Service, inject } from '@angular/core';
import { toIModerationResult } from '#domain/moderation/moderation-result.ts';
import { Program } from '#generated/services/program';
import { type DateTimeOffset, toOffsetMilliseconds } from '#ui/date/date-time-offset.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import type { ContentPlacementResult } from '#app/community/publishing/content-manager.ts';

/** Places content in a program, or moves it within the program. */
@Service()
export class ProgramContentService {
  private readonly client = grpcClient(Program);
  private readonly failures = inject(FailureService);
  private readonly metadata = inject(ContentMetadataService);

  async place(
    programHash: string,
    contentHash: string,
    offset: DateTimeOffset,
    isPlaced: boolean,
  ): Promise<ContentPlacementResult> {
    const call = isPlaced ? this.client.moveContent : this.client.addContent;
    const { moderationResult } = await call({
      contentHash,
      programHash,
      contentStartPosition: {
        offset: BigInt(toOffsetMilliseconds(offset)),
        relativeOffset: offset.relative,
      },
    });
    // Without a verdict nothing is looked up, and the empty hash stands for "no context".
    if (!moderationResult) return { contentContextHash: '', moderationResult: null };
    return {
      contentContextHash: await this.findContextHash(contentHash),
      moderationResult: toIModerationResult(moderationResult),
    };
  }

  /** The answer doesn't contain the context hash, but publishing blocked content needs it. */
  private async findContextHash(contentHash: string): Promise<string> {
    // The content has been placed by now. A failed lookup is therefore reported and gives an empty
    // hash, so that the verdict still reaches the caller.
    try {
      return (await this.metadata.fetchContentMetadata({ contentHash })).contentContextHash;
    } catch (error) {
      this.failures.report(error);
      return '';
    }
  }
}
