import { Service, inject } from '@angular/core';
import { schema } from '@angular/forms/signals';
import { create } from '@bufbuild/protobuf';
import { LongSmsMessageCardViewSchema } from '#generated/content_view';
import { SmsMessage } from '#generated/services/sms_message';
import type { SmsMessageInfo } from '#generated/sms_message';
import { requiredText } from '#ui/form/required-text.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { toAuthorView } from '#app/community/content/to-author-view.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ContentInfoDraft } from '../draft/content-info-draft.ts';
import { SlCreateSmsMessageComponent } from './sl-create-sms-message-component.ts';

export type SmsMessageDraft = Pick<SmsMessageInfo, 'message'>;

@Service()
export class SmsMessageContentDraftService extends ContentInfoDraft<SmsMessageDraft> {
  private readonly authInfo = inject(AuthInfoService);
  private readonly client = grpcClient(SmsMessage);
  readonly storagePrefix = 'SmsMessageContent';
  readonly overlayTitle = 'Create SMS Message';
  readonly form = SlCreateSmsMessageComponent;
  /** The limit applies only to typing, so that a longer text from before can still be saved. */
  readonly schema = schema<SmsMessageDraft>(path =>
    requiredText(path.message, { message: ComposerMessages.SMS_MISSING }),
  );

  createEmptyDraft(): SmsMessageDraft {
    return { message: '' };
  }

  async load(contentHash: string): Promise<SmsMessageDraft> {
    const query = { case: 'contentHash', value: contentHash } as const;
    const { message } = await this.client.getInfo({ query });
    return { message };
  }

  submitNew(draft: SmsMessageDraft) {
    return this.client.new(draft);
  }

  submitUpdate(contentHash: string, changes: Partial<SmsMessageDraft>) {
    return this.client.update({ contentHash, ...toDeltas(changes) });
  }

  toCard({ message }: SmsMessageDraft) {
    const authorPersonView = toAuthorView(this.authInfo.authPerson()!);
    return create(LongSmsMessageCardViewSchema, { message, authorPersonView });
  }
}
