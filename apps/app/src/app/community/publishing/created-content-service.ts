import { Service, inject } from '@angular/core';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import type { ContentMetadata } from '#generated/content_base';
import { isMissing } from '#wire/client/is-missing.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';

/** What an attempt to publish sends, and the feed, group or program for it in the composer's form. */
export interface SentDraft {
  readonly place: string;
  readonly draft: object;
}

/** New content that an earlier attempt to publish has saved. */
export interface CreatedContent {
  readonly contentHash: string;
  /** Kept for comparison, because pictures look different once they are stored. */
  readonly sent?: SentDraft;
  /** The visit of the page that has begun to place the content, until the answer arrives. */
  readonly placedBy?: string;
  /** Set once it is known where the content was placed. */
  readonly placement?: { readonly contextHash: string; readonly place: string };
}

export interface EarlierAttempt {
  readonly created: CreatedContent;
  /** True if this draft is published already. It must not be sent again then. */
  readonly isPublished: boolean;
  /**
   * True if the draft replaces content whose date is still to come. Save the text before the date, or
   * the former text could be published.
   */
  readonly isScheduled?: boolean;
}

/**
 * How long to look for content that was being placed when the page was reloaded, and how often. In
 * milliseconds.
 */
const LONGEST_SEARCH = 10_000;
const SEARCH_PAUSE = 1000;

/** Finds out what has become of content that an earlier attempt to publish has saved. */
@Service()
export class CreatedContentService {
  private readonly metadata = inject(ContentMetadataService);
  private readonly visit = crypto.randomUUID();

  /** Store the returned note before the content is placed. After a reload, `findEarlier` needs it. */
  beginPlacing(created: CreatedContent): CreatedContent {
    return { ...created, placedBy: this.visit };
  }

  /** Store the returned note when the answer says that the content was not placed. */
  endPlacing({ placedBy: _, ...created }: CreatedContent): CreatedContent {
    return created;
  }

  /**
   * Resolves to null if the draft needs new content: in another place, or if people may have read the
   * content and the draft was changed since.
   */
  async findEarlier(created: CreatedContent, sent: SentDraft): Promise<EarlierAttempt | null> {
    const { placement, placedBy = this.visit } = created;
    if ((placement ?? created.sent ?? sent).place !== sent.place) return null;
    const isCutOff = !placement && placedBy !== this.visit;
    const metadata = await this.findMetadata(created, isCutOff ? LONGEST_SEARCH : 0);
    // The page may have been reloaded before it learned that the content was placed.
    const contextHash = placement?.contextHash || metadata?.contentContextHash;
    if (!contextHash) return { created, isPublished: false };

    const attempt = { created: { ...created, placement: { contextHash, place: sent.place } } };
    // Authors don't receive the metadata of their blocked content.
    if (!metadata || metadata.disableActions) return { ...attempt, isPublished: false };
    // If the backend doesn't say whether the content is blocked, saving the same draft again does no
    // harm and returns the verdict.
    if (isDeepEqual(created.sent, sent))
      return { ...attempt, isPublished: metadata.disableActions === false };
    const isScheduled = metadata.publishTimestamp > correctedTime().getTime();
    return isScheduled ? { ...attempt, isPublished: false, isScheduled } : null;
  }

  private async findMetadata(
    created: CreatedContent,
    longestSearch: number,
  ): Promise<ContentMetadata | undefined> {
    const { contentHash, placement } = created;
    const contentContextHash = placement?.contextHash;
    try {
      return await this.metadata.fetchContentMetadata({ contentHash, contentContextHash });
    } catch (error) {
      if (!isMissing(error)) throw error;
      if (longestSearch <= 0) return undefined;
    }
    await new Promise(resolve => setTimeout(resolve, SEARCH_PAUSE));
    return this.findMetadata(created, longestSearch - SEARCH_PAUSE);
  }
}
