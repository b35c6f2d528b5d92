import { Service, inject } from '@angular/core';
import type { ChallengeApprovalState } from '#domain/challenge/challenge-values.ts';
import { ChallengeResponse } from '#generated/services/challenge_response';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { DraftStore } from '#app/core/storage/draft-store.ts';
import { ChallengeDataMessages } from './challenge-data-messages.ts';

export const ADMIN_RESPONSES_STREAM = 'challengesAdminResponsesFeed';

/** Under this key, the reason for declining a response is kept until it is sent. */
export const declineDraftKey = (contextHash: string) => `DeclinedResponse${contextHash}`;

/** The responses to challenges: their live lists, and the calls that approve or decline them. */
@Service()
export class ChallengeResponsesService {
  private readonly drafts = inject(DraftStore);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly streams = inject(StreamManager);

  readonly client = grpcClient(ChallengeResponse);

  /**
   * Resolves to whether the decision was saved. A failure is shown, and "Try again" sends the same
   * reason.
   */
  async decide(
    contextHash: string,
    approved: Exclude<ChallengeApprovalState, 'PENDING'>,
    reasonDeclined = '',
  ): Promise<boolean> {
    try {
      const decision = { contextHash, approved, reasonDeclined };
      await this.saves.add(this.client.approveOrDeclineResponse(decision));
    } catch (error) {
      const { APPROVE_FAILED, DECLINE_FAILED } = ChallengeDataMessages;
      this.failures.show(approved === 'APPROVED' ? APPROVE_FAILED : DECLINE_FAILED, error, () =>
        this.decide(contextHash, approved, reasonDeclined),
      );
      return false;
    }
    void this.drafts.clear(declineDraftKey(contextHash));
    void this.streams.restartStreamIfAvailable(ADMIN_RESPONSES_STREAM);
    return true;
  }
}
