import { Service } from '@angular/core';
import { toIModerationResult } from '#domain/moderation';
import { Program } from '#generated/services/program';
import { type DateTimeOffset, toOffsetMilliseconds } from '#ui/date';
import { grpcClient } from '#wire/client';
import type { ContentPlacementResult } from '#app/community/publishing';

/** Places new content in a program. */
@Service()
export class ProgramContentService {
  private readonly client = grpcClient(Program);

  async addContent(
    programHash: string,
    contentHash: string,
    offset: DateTimeOffset,
  ): Promise<ContentPlacementResult> {
    const { moderationResult } = await this.client.addContent({
      contentHash,
      programHash,
      contentStartPosition: {
        offset: BigInt(toOffsetMilliseconds(offset)),
        relativeOffset: offset.relative,
      },
    });
    return {
      contentContextHash: '',
      moderationResult: moderationResult ? toIModerationResult(moderationResult) : null,
    };
  }
}
