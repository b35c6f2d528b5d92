import { Service, inject } from '@angular/core';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';

/** New content that an earlier attempt to publish it has saved, and that nobody sees yet. */
export interface CreatedContent {
  readonly contentHash: string;
  /** Set once it is placed, where it was blocked. */
  readonly placement?: {
    readonly contextHash: string;
    /** The feed, group or program, as its composer names it. */
    readonly place: string;
  };
}

/** Tells whether another attempt to publish goes on with what an earlier one has saved. */
@Service()
export class CreatedContentService {
  private readonly contents = inject(ContentDataCacheService);

  /** In another place it has to be created anew. */
  async isReusable({ placement }: CreatedContent, place: string): Promise<boolean> {
    if (!placement) return true;
    if (placement.place !== place) return false;
    const view = await this.contents.retrieveContent({ contextHash: placement.contextHash });
    // A manager may have published it meanwhile. What was written since must not replace it.
    return !view || !this.contents.isSurelyPublished(view);
  }
}
