import { Service } from '@angular/core';
import { create } from '@bufbuild/protobuf';
import { schema } from '@angular/forms/signals';
import type { AnnouncementInfo } from '#generated/announcement';
import { LongAnnouncementCardViewSchema } from '#generated/content_view';
import { Announcement } from '#generated/services/announcement';
import { requiredText } from '#ui/form/required-text.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ContentInfoDraft } from '../draft/content-info-draft.ts';
import { BODY_LIMIT, HEADLINE_LIMIT, textLimit } from '../draft/text-limit.ts';
import { SlCreateAnnouncementComponent } from './sl-create-announcement-component.ts';

/** Both texts are HTML. */
export type AnnouncementDraft = Pick<AnnouncementInfo, 'title' | 'body'>;

@Service()
export class AnnouncementContentDraftService extends ContentInfoDraft<AnnouncementDraft> {
  private readonly client = grpcClient(Announcement);
  readonly storagePrefix = 'AnnouncementContent';
  readonly overlayTitle = 'Create Announcement';
  readonly form = SlCreateAnnouncementComponent;
  readonly schema = schema<AnnouncementDraft>(path => {
    requiredText(path.title, { message: ComposerMessages.HEADLINE_MISSING });
    textLimit(path.title, HEADLINE_LIMIT, ComposerMessages.HEADLINE);
    textLimit(path.body, BODY_LIMIT, ComposerMessages.TEXT);
  });

  createEmptyDraft(): AnnouncementDraft {
    return { title: '', body: '' };
  }

  async load(contentHash: string): Promise<AnnouncementDraft> {
    const { title, body } = await this.client.getInfo({
      query: { case: 'contentHash', value: contentHash },
    });
    return { title, body };
  }

  submitNew(draft: AnnouncementDraft) {
    return this.client.new(draft);
  }

  submitUpdate(contentHash: string, changes: Partial<AnnouncementDraft>) {
    return this.client.update({ contentHash, ...toDeltas(changes) });
  }

  toCard(draft: AnnouncementDraft) {
    return create(LongAnnouncementCardViewSchema, { ...draft, timestamp: BigInt(Date.now()) });
  }
}
