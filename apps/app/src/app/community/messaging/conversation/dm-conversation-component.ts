import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Announcer } from '#ui/announce/announcer.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SECOND } from '#ui/time/inject-now.ts';
import { pollWhileVisible } from '#ui/time/poll-while-visible.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { ConversationFacesComponent } from '../conversation-faces-component.ts';
import { ConversationPeopleService } from '../conversation-people-service.ts';
import { ConversationNavigatorService } from '../conversation-navigator-service.ts';
import { FailedTextsService } from '../failed-texts-service.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import { MessagingFacade } from '../messaging-facade.ts';
import { summarizeNames } from '../summarize-names.ts';
import { DmComposerComponent } from './dm-composer-component.ts';
import { DmThreadComponent } from './dm-thread-component.ts';
import { OpenConversationService } from './open-conversation-service.ts';

/** A conversation in an overlay. The moderators' form has no composer and marks nothing as read. */
@Component({
  selector: 'sl-dm-conversation',
  imports: [
    ConversationFacesComponent,
    DmComposerComponent,
    DmThreadComponent,
    SlBtnComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  providers: [OpenConversationService],
  templateUrl: './dm-conversation-component.html',
  styleUrl: './dm-conversation-component.css',
  host: { '(document:visibilitychange)': 'noteVisibility()' },
})
export default class DmConversationComponent {
  private readonly composer = viewChild(DmComposerComponent);
  private readonly failedTexts = inject(FailedTextsService);
  private readonly isMobileView = inject(MediaService).isMobileView;
  private readonly isPageVisible = signal(!document.hidden);
  private readonly thread = viewChild(DmThreadComponent);
  protected readonly messaging = inject(MessagingFacade);
  protected readonly navigator = inject(ConversationNavigatorService);
  protected readonly open = inject(OpenConversationService);

  protected readonly isVerbose =
    !!inject(ActivatedRoute).snapshot.data['showInlineAuthorDisplayNames'];
  protected readonly messages = MessagingMessages;
  protected readonly draft = injectDraft({
    key: () => this.failedTexts.draftKeyOf(this.open.id()),
    empty: () => '',
    delay: 0,
    prepare: () => this.failedTexts.restore(this.open.id()),
  });
  protected readonly title = computed(() => {
    const { names, more } = summarizeNames(this.open.others());
    return `${names} ${more}`.trim() || MessagingMessages.CONVERSATION;
  });

  constructor() {
    this.announceAnswers();
    pollWhileVisible(() => void this.open.checkForMessages(), 15 * SECOND);
    effect(() => {
      const conversation = this.open.conversation();
      const isSeen = !this.isVerbose && this.open.isLoaded() && this.isPageVisible();
      if (isSeen && conversation && !conversation.readStatus) {
        untracked(() => this.messaging.markConversationAsRead(conversation.id));
      }
    });
    // Focuses the field, except on phones, where the keyboard would cover the messages.
    effect(() => {
      if (!untracked(this.isMobileView)) this.composer()?.focus();
    });
  }

  /**
   * The list can't be a live region: its rows come and go while the user scrolls, and old messages would be
   * read again.
   */
  private announceAnswers(): void {
    const announcer = inject(Announcer);
    const myHash = inject(AuthInfoService).authPersonHash;
    const people = inject(ConversationPeopleService);
    let before: { readonly conversation: number; readonly newestId: number } | undefined;
    effect(() => {
      if (!this.open.isLoaded()) return;
      const [conversation, { messages }] = [this.open.id(), this.open.thread()];
      if (before?.conversation === conversation) {
        for (const { id, authorPersonHash: author, body } of messages) {
          if (id <= before.newestId || author === myHash()) continue;
          const name = untracked(() => people.personOf(author))?.displayName;
          const { PHOTO, UNKNOWN_PERSON } = MessagingMessages;
          announcer.say(`${name ?? UNKNOWN_PERSON}: ${body || PHOTO}`);
        }
      }
      before = { conversation, newestId: Math.max(0, ...messages.map(({ id }) => id)) };
    });
  }

  protected noteVisibility(): void {
    this.isPageVisible.set(!document.hidden);
  }

  protected sendText(text: string): void {
    // A device without room can't store the empty field, but it can delete the text.
    void this.draft.clear();
    this.messaging.sendMessage(this.open.id(), text);
    this.thread()?.scrollToEnd();
  }

  protected async sendFiles(files: readonly File[]): Promise<void> {
    await this.open.uploadPendingFiles(files);
    this.thread()?.scrollToEnd();
  }
}
