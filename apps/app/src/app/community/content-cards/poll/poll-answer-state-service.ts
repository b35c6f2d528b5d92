import { Service, inject } from '@angular/core';
import type { ShortPollCardView } from '#generated/content_view';
import { PollAnswer } from '#generated/services/poll_answer';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { signalsByHash } from '#app/community/content/signals-by-hash.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';

/** Sends poll answers. A saved answer and its results reach every card through `CardUpdatesService`. */
@Service()
export class PollAnswerStateService {
  private readonly client = grpcClient(PollAnswer);
  private readonly events = inject(ContentEvents);
  private readonly failures = inject(FailureService);
  private readonly updates = inject(CardUpdatesService);
  private readonly pending = signalsByHash<number>();

  /** The choice that is being saved, or else the view's. Negative when there is none. */
  getAnswer(contextHash: string, view: Pick<ShortPollCardView, 'hasResponded'>): number {
    return this.pending(contextHash)() ?? view.hasResponded;
  }

  /** Shows the choice at once. If the call fails, the earlier answer returns, with a message. */
  async answerPoll(contextHash: string, choiceId: number): Promise<void> {
    const pending = this.pending(contextHash);
    const isSaving = pending() !== undefined;
    pending.set(choiceId);
    // One call at a time, so that quick taps cannot overtake each other on the way.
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
      const wanted = pending()!;
      this.failures.show(ContentCardsMessages.ANSWER_FAILED, error, () =>
        this.answerPoll(contextHash, wanted),
      );
    } finally {
      pending.set(undefined);
    }
  }
}
