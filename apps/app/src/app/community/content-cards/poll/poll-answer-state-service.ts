import { Service, inject } from '@angular/core';
import type { ShortPollCardView } from '#generated/content_view';
import { PollAnswer } from '#generated/services/poll_answer';
import { isInvalid, isTooLate } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { signalsByHash } from '#app/community/content/signals-by-hash.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

/**
 * Sends answers to polls. `CardUpdatesService` passes saved answers and their results to every
 * card.
 */
@Service()
export class PollAnswerStateService {
  private readonly client = grpcClient(PollAnswer);
  private readonly contents = inject(ContentDataCacheService);
  private readonly events = inject(ContentEvents);
  private readonly failures = inject(FailureService);
  private readonly saves = inject(RunningSaves);
  private readonly updates = inject(CardUpdatesService);
  private readonly pending = signalsByHash<number>();

  /** Returns the choice that is being saved, or the one in the view. Negative if there is none. */
  getAnswer(contextHash: string, view: Pick<ShortPollCardView, 'hasResponded'>): number {
    return this.pending(contextHash)() ?? view.hasResponded;
  }

  /**
   * Shows the choice at once. If the call fails, a message is shown and the earlier answer returns.
   */
  answerPoll(contextHash: string, choiceId: number): Promise<void> {
    return this.saves.add(this.saveAnswer(contextHash, choiceId));
  }

  private async saveAnswer(contextHash: string, choiceId: number): Promise<void> {
    const pending = this.pending(contextHash);
    const isSaving = pending() !== undefined;
    pending.set(choiceId);
    // Only one call runs at a time, so that quick taps arrive in their order.
    if (isSaving) return;
    try {
      for (let saved: number | undefined; saved !== pending();) {
        saved = pending()!;
        const request = { pollContentContextHash: contextHash, pollChoiceId: saved };
        const pollResults = await this.client.set(request);
        const totalChoiceCount = pollResults.totalCount;
        this.updates.update(contextHash, { hasResponded: saved, pollResults, totalChoiceCount });
      }
      this.events.emitPollAnswer(contextHash);
    } catch (error) {
      this.showFailure(contextHash, pending()!, error);
    } finally {
      pending.set(undefined);
    }
  }

  private showFailure(contextHash: string, wanted: number, error: unknown): void {
    const { ANSWER_FAILED, POLL_IS_CLOSED, POLL_HAS_CHANGED } = ContentCardsMessages;
    const isClosed = isTooLate(error);
    if (isClosed || isInvalid(error)) {
      this.failures.show(isClosed ? POLL_IS_CLOSED : POLL_HAS_CHANGED, error);
      this.refreshCards(contextHash, isClosed).catch(this.failures.report);
    } else {
      this.failures.show(ANSWER_FAILED, error, () => this.answerPoll(contextHash, wanted));
    }
  }

  /** Shows the poll as it is now. */
  private async refreshCards(contextHash: string, isClosed: boolean): Promise<void> {
    try {
      const content = await this.contents.retrieveContent({ contextHash });
      if (content) this.updates.updateFrom(contextHash, content);
    } finally {
      // On a device with a slow clock, the closing time is still to come.
      if (isClosed) this.updates.update(contextHash, { pollClosed: true });
    }
  }
}
