import { Service, inject } from '@angular/core';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';

/** What an attempt to publish sends, and the feed, group or program for it in the composer's form. */
export interface SentDraft {
  readonly place: string;
  readonly draft: object;
}

/** New content that an earlier attempt to publish has saved, but that nobody can see yet. */
export interface CreatedContent {
  readonly contentHash: string;
  /** Kept for comparison, because pictures look different once they are stored. */
  readonly sent?: SentDraft;
  /** Set if the content was placed but blocked. */
  readonly placement?: {
    readonly contextHash: string;
    /** The feed, group or program, in the composer's form. */
    readonly place: string;
  };
}

/**
 * Decides whether another attempt to publish can update the content that an earlier one has saved.
 */
@Service()
export class CreatedContentService {
  private readonly contents = inject(ContentDataCacheService);

  /** In another place, the content has to be created again. */
  async isReusable(created: CreatedContent, place: string): Promise<boolean> {
    if (!created.placement) return true;
    // The author's later changes must not replace what people have read.
    return created.placement.place === place && !(await this.isPublished(created));
  }

  /** Whether blocked content was published since, while its author has left the draft as it was. */
  async isSettled(created: CreatedContent, draft: object): Promise<boolean> {
    return isDeepEqual(created.sent?.draft, draft) && (await this.isPublished(created));
  }

  /** A manager may have published blocked content. */
  private async isPublished({ placement }: CreatedContent): Promise<boolean> {
    if (!placement) return false;
    const view = await this.contents.retrieveContent({ contextHash: placement.contextHash });
    return !!view && this.contents.isSurelyPublished(view);
  }
}
