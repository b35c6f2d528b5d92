import { Service, inject } from '@angular/core';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { isMissing } from '#wire/client/is-missing.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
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
  /** Set if the content was placed but blocked. */
  readonly placement?: { readonly contextHash: string; readonly place: string };
}

export interface EarlierAttempt {
  readonly created: CreatedContent;
  /** True if people can see this draft already. It must not be sent again then. */
  readonly isPublished: boolean;
}

/** Finds out what has become of content that an earlier attempt to publish has saved. */
@Service()
export class CreatedContentService {
  private readonly contents = inject(ContentDataCacheService);
  private readonly metadata = inject(ContentMetadataService);

  /**
   * Resolves to null if the draft needs new content: in another place, or if people have already
   * read the content and the draft was changed since.
   */
  async findEarlier(created: CreatedContent, sent: SentDraft): Promise<EarlierAttempt | null> {
    const { contentHash, placement } = created;
    if ((placement ?? created.sent ?? sent).place !== sent.place) return null;
    // The page may have been reloaded before it learned that the content was placed.
    const contextHash = placement?.contextHash ?? (await this.findContextHash(contentHash));
    if (!contextHash) return { created, isPublished: false };

    const isAsSent = isDeepEqual(created.sent, sent);
    const view = await this.contents.retrieveContent({ contextHash });
    // If the view doesn't show it, saving the same draft again does no harm and returns the
    // verdict.
    const isPublished = (view && this.contents.isPublished(view)) ?? (!placement && !isAsSent);
    if (isPublished && !isAsSent) return null;
    return {
      created: { ...created, placement: { contextHash, place: sent.place } },
      isPublished,
    };
  }

  private async findContextHash(contentHash: string): Promise<string | undefined> {
    try {
      return (await this.metadata.fetchContentMetadata({ contentHash })).contentContextHash;
    } catch (error) {
      if (isMissing(error)) return undefined;
      throw error;
    }
  }
}
