import { Service } from '@angular/core';
import type { ContentManager } from '#app/community/publishing/content-manager.ts';
import { DEFAULT_PUBLISH_INFO } from '#app/community/publishing/publish-info.ts';

/** Programs place their content themselves, so a challenge in a program can only be edited here. */
@Service()
export class ProgramContentManager implements ContentManager {
  readonly name = 'ProgramContentManager';

  addContent() {
    return Promise.resolve({ contentContextHash: '', moderationResult: null });
  }

  moveContent() {
    return this.addContent();
  }

  getPublishInfo() {
    return Promise.resolve(null);
  }

  getDefaultPublishInfo() {
    return DEFAULT_PUBLISH_INFO;
  }

  getPublishInfoEditComponent() {
    return Promise.resolve(undefined);
  }
}
