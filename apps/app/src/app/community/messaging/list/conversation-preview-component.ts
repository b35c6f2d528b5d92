import { Component, computed, inject, input, output } from '@angular/core';
import { RelativeTimePipe } from '#ui/time/relative-time-pipe.ts';
import { ConversationFacesComponent } from '../conversation-faces-component.ts';
import { ConversationNavigatorService } from '../conversation-navigator-service.ts';
import { ConversationPeopleService } from '../conversation-people-service.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import type { Conversation } from '../conversation.ts';
import { summarizeNames } from '../summarize-names.ts';

/**
 * One conversation as a row. The list has to load the people first, with
 * `ConversationPeopleService`.
 */
@Component({
  selector: 'sl-conversation-preview',
  imports: [ConversationFacesComponent, RelativeTimePipe],
  template: `
    <button
      type="button"
      [class.unread]="!readStatus()"
      [attr.aria-current]="navigator.isShowing(data().id) || null"
      (click)="opened.emit(data())"
    >
      <sl-conversation-faces [people]="others()" />
      <span class="names">
        <b>{{ summary().names || messages.UNKNOWN_PERSON }}</b>
        @if (summary().more; as more) {
          <span class="more">{{ more }}</span>
        }
      </span>
      <time>{{ data().lastMessageDate | relativeTime }}</time>
      <span class="text user-text lines lines-1">
        {{ data().lastMessageBody || (data().lastMessageDate ? messages.PHOTO : '') }}
      </span>
      @if (!readStatus()) {
        <span class="unread-dot" role="img" [attr.aria-label]="messages.UNREAD"></span>
      }
    </button>
  `,
  styleUrl: './conversation-preview-component.css',
})
export class ConversationPreviewComponent {
  protected readonly navigator = inject(ConversationNavigatorService);
  private readonly people = inject(ConversationPeopleService);

  readonly data = input.required<Conversation>();
  readonly readStatus = input(true);
  readonly opened = output<Conversation>();

  protected readonly others = computed(() => this.people.othersOf(this.data()));
  protected readonly summary = computed(() => summarizeNames(this.others()));
  protected readonly messages = MessagingMessages;
}
