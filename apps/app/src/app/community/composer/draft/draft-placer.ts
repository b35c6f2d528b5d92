import { Service, inject } from '@angular/core';
import type { ContentPlacementResult } from '#app/community/publishing/content-manager.ts';
import type { ContentPlacer } from '#app/community/publishing/content-publisher.ts';
import { isScheduled } from '#app/community/publishing/publish-info.ts';
import { ComposerRoute } from '../composer-route.ts';
import { ProgramContentService } from './program-content-service.ts';
import { PublishOptions } from './publish-options.ts';

/** Content that was opened without a feed, a group or a program has no place. */
const NOWHERE: ContentPlacementResult = { contentContextHash: '', moderationResult: null };

/** Places the composer's content where the composer was opened, with the author's settings. */
@Service({ autoProvided: false })
export class DraftPlacer implements ContentPlacer {
  private readonly options = inject(PublishOptions);
  private readonly programs = inject(ProgramContentService);
  private readonly route = inject(ComposerRoute);

  isScheduled(): boolean {
    return isScheduled(this.options.info());
  }

  async place(contentHash: string): Promise<ContentPlacementResult | undefined> {
    const { manager, info } = this.options;
    const inProgram = this.placeInProgram(contentHash, false);
    if (inProgram) return inProgram;
    return manager()?.addContent(this.groupOfNew(), contentHash, info()) ?? NOWHERE;
  }

  /** Applies the changed settings to content that has a place. */
  async move(contentHash: string, contextHash: string): Promise<ContentPlacementResult> {
    const inProgram = this.placeInProgram(contentHash, true);
    if (inProgram) return inProgram;
    const [manager, changes] = [this.options.manager(), this.options.changes()];
    if (!manager) return NOWHERE;
    const { commentRoleTypes: _, ...dates } = changes;
    const moved = await manager.moveContent(this.groupOfNew(), contentHash, dates, contextHash);
    await manager.setCommentingRoles(contentHash, changes);
    return moved;
  }

  private placeInProgram(contentHash: string, isPlaced: boolean) {
    const offset = this.options.programOffset();
    return offset && this.programs.place(this.route.placementHash(), contentHash, offset, isPlaced);
  }

  /** Published content may belong to another group than the page below. */
  private groupOfNew(): string | null {
    return (!this.route.contentHash() && this.route.groupHash()) || null;
  }
}
