import { Service, type WritableSignal, inject } from '@angular/core';
import { toIModerationResult } from '#domain/moderation/moderation-result.ts';
import type { ContentSaveResult } from '#generated/content_base';
import { mayBeSaved } from '#ui/failure/failure-reason.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { isMissing } from '#wire/client/is-missing.ts';
import type { ContentPlacementResult } from './content-manager.ts';
import {
  type CreatedContent,
  CreatedContentService,
  type SentDraft,
} from './created-content-service.ts';

type Saved = Omit<ContentSaveResult, '$typeName'>;
/** Undefined after a refusal that was shown. */
type Placed = ContentPlacementResult | undefined;

/** Places one kind of content with the author's publish settings. */
export interface ContentPlacer {
  /** Whether people see the content only from a later date on. */
  isScheduled(): boolean;
  place(contentHash: string): Promise<Placed>;
  /** Applies the settings to content that has a place. */
  move(contentHash: string, contextHash: string): Promise<ContentPlacementResult>;
}

export interface UpdateCalls {
  readonly placer: ContentPlacer;
  /** Replaces the saved text. Resolves to undefined if the draft needs new content instead. */
  replace(contentHash: string): Promise<Saved | undefined>;
}

export interface PublishCalls extends UpdateCalls {
  create(): Promise<Saved>;
}

/** One attempt to publish new content. */
interface Attempt {
  /** The stored note about what the attempts have saved. */
  readonly created: WritableSignal<CreatedContent | null>;
  readonly sent: SentDraft;
  readonly calls: PublishCalls;
}

export interface PublishedContent extends ContentPlacementResult {
  readonly contentHash: string;
}

/** The content that an earlier attempt has saved may have been deleted meanwhile. */
function ignoreMissing(error: unknown): undefined {
  if (!isMissing(error)) throw error;
}

/** Publishes content in a way that can be repeated when an answer was lost. */
@Service()
export class ContentPublisher {
  private readonly createdContents = inject(CreatedContentService);
  private readonly failures = inject(FailureService);

  /** Resolves to undefined after a refusal that was shown. */
  async publishNew(attempt: Attempt): Promise<PublishedContent | undefined> {
    const { created, sent, calls } = attempt;
    const { step, contextHash } = await this.createdContents.findNextStep(created(), sent);
    const contentHash = created()?.contentHash ?? '';
    const placement = { contextHash, place: sent.place };
    switch (step) {
      case 'create':
        return this.create(attempt);
      case 'place':
        return this.replaceAndPlace(attempt, contentHash);
      case 'replace':
      case 'resend': {
        created.set({ contentHash, sending: sent, placement });
        const updated = await this.update(contentHash, contextHash, calls).catch(ignoreMissing);
        if (!updated) {
          return step === 'replace' ? this.createAnew(attempt, contentHash) : this.create(attempt);
        }
        created.set({ contentHash, sent, placement });
        return updated;
      }
      case 'keep':
        return this.putInPlace({ contentHash, contentContextHash: contextHash }, () =>
          calls.placer.move(contentHash, contextHash),
        );
    }
  }

  /** Changes content that has a place. */
  async update(
    contentHash: string,
    contextHash: string,
    calls: UpdateCalls,
  ): Promise<PublishedContent | undefined> {
    const move = () => calls.placer.move(contentHash, contextHash);
    // A date to come is set first, or the new text would appear too early. Otherwise the text comes
    // first, or the former one would appear.
    const moved = calls.placer.isScheduled() ? await move() : undefined;
    const saved = await calls.replace(contentHash);
    return saved && this.putInPlace(saved, async () => moved ?? move());
  }

  private async replaceAndPlace(
    attempt: Attempt,
    contentHash: string,
  ): Promise<PublishedContent | undefined> {
    const { created, sent, calls } = attempt;
    const { placer } = calls;
    created.set({ contentHash, sending: sent });
    const saved = await calls.replace(contentHash).catch(ignoreMissing);
    if (!saved) return this.createAnew(attempt, contentHash);
    // An earlier call may have placed it by now.
    const contextHash = saved.contentContextHash;
    return this.placeNew(attempt, saved, () =>
      contextHash ? placer.move(contentHash, contextHash) : placer.place(contentHash),
    );
  }

  private async createAnew(
    attempt: Attempt,
    contentHash: string,
  ): Promise<PublishedContent | undefined> {
    await this.createdContents.delete(contentHash);
    return this.create(attempt);
  }

  private async create(attempt: Attempt): Promise<PublishedContent | undefined> {
    const saved = await attempt.calls.create();
    return this.placeNew(attempt, saved, () => attempt.calls.placer.place(saved.contentHash));
  }

  private placeNew({ created, sent }: Attempt, saved: Saved, place: () => Promise<Placed>) {
    const note = { contentHash: saved.contentHash, sent };
    return this.putInPlace(saved, async () => {
      created.set(this.createdContents.beginPlacing(note));
      try {
        const placed = await place();
        const placement = placed && { contextHash: placed.contentContextHash, place: sent.place };
        created.set({ ...note, ...(placement && { placement }) });
        return placed;
      } catch (error) {
        if (!mayBeSaved(error)) created.set(note);
        throw error;
      }
    });
  }

  /** Blocked content gets its place too, so that it can be published despite the verdict. */
  private async putInPlace(
    { contentHash, contentContextHash, moderationResult }: Saved,
    place: () => Promise<Placed>,
  ): Promise<PublishedContent | undefined> {
    const verdict = moderationResult ? toIModerationResult(moderationResult) : null;
    const isRefused = verdict?.allPassed === false;
    const placed = await place().catch((error: unknown) => {
      if (!isRefused) throw error;
      this.failures.report(error);
      return undefined;
    });
    if (!placed && !isRefused) return undefined;
    return {
      contentHash,
      contentContextHash: placed?.contentContextHash || contentContextHash,
      moderationResult: isRefused ? verdict : (placed?.moderationResult ?? verdict),
    };
  }
}
