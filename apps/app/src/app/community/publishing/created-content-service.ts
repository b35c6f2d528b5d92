import { Service, inject } from '@angular/core';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';

/** New content that an earlier attempt to publish has saved, but that nobody can see yet. */
export interface CreatedContent {
  readonly contentHash: string;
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
  async isReusable({ placement }: CreatedContent, place: string): Promise<boolean> {
    if (!placement) return true;
    if (placement.place !== place) return false;
    const view = await this.contents.retrieveContent({ contextHash: placement.contextHash });
    // A manager may have published it meanwhile. The author's later changes must not replace it
    // then.
    return !view || !this.contents.isSurelyPublished(view);
  }
}
