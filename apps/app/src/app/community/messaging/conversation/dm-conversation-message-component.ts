import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import type { ImageReference } from '#ui/asset/image-url.ts';
import { ImageUrlsPipe } from '#ui/asset/image-urls-pipe.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { MarkedTextDirective } from '#ui/html/safe-html-directive.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ConversationPeopleService } from '../conversation-people-service.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import type { DirectMessage } from '../conversation.ts';
import { formatMessageTimestamp } from './group-message-runs.ts';

/** One message as a bubble. The first one of a run shows the time and the author. */
@Component({
  selector: 'sl-dm-conversation-message',
  imports: [
    ImageUrlsPipe,
    MarkedTextDirective,
    SlAvatarComponent,
    SlIconComponent,
    SlImageComponent,
  ],
  templateUrl: './dm-conversation-message-component.html',
  styleUrl: './dm-conversation-message-component.css',
  host: {
    '[class]': 'isOwn() ? "sl-message-style-sent" : "sl-message-style-received"',
    '[class.sl-message-state-read]': 'isRead()',
    '[class.sl-message-state-pending]': 'message().unsent?.hasFailed === false',
    '[class.failed]': 'message().unsent?.hasFailed',
  },
})
export class DmConversationMessageComponent {
  private readonly minute = injectNow(MINUTE);
  private readonly myHash = inject(AuthInfoService).authPersonHash;
  private readonly people = inject(ConversationPeopleService);

  readonly message = input.required<DirectMessage>();
  readonly isRunHead = input(false);
  readonly alwaysShowAuthor = input(false, { transform: booleanAttribute });
  readonly openImage = output<{ pictures: readonly ImageReference[]; index: number }>();
  readonly resend = output();

  protected readonly messages = MessagingMessages;
  protected readonly author = computed(() => this.people.personOf(this.message().authorPersonHash));
  protected readonly isOwn = computed(() => this.message().authorPersonHash === this.myHash());
  protected readonly isRead = computed(() => {
    const { statusMap, authorPersonHash } = this.message();
    return Object.entries(statusMap).some(
      ([hash, { readAt }]) => hash !== authorPersonHash && readAt,
    );
  });
  protected readonly pictures = computed(
    (): readonly ImageReference[] => this.message().unsent?.assetPathList ?? this.message().images,
  );
  protected readonly timestamp = computed(() => {
    this.minute();
    return formatMessageTimestamp(this.message().createdDate);
  });
}
