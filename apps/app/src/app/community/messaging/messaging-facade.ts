import { EnvironmentInjector, Service, computed, effect, inject, untracked } from '@angular/core';
import { EffectSources } from '@ngrx/effects';
import { ReducerManager, Store } from '@ngrx/store';
import { filter, share, throttleTime } from 'rxjs';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { NewDirectMessageSchema } from '#generated/messaging';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { decodePushData } from '#platform/push/decode-push-data.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { BadgeManagerService, BadgeName } from '#app/core/loading/badge-manager-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { CONVERSATION_FEED } from '#app/shell/header/conversation-feed.ts';
import { ConversationNavigatorService } from './conversation-navigator-service.ts';
import { FailedTextsService } from './failed-texts-service.ts';
import { MessagingMessages } from './messaging-messages.ts';
import { type Conversation, type DirectMessage, fromNotice, timeOf } from './conversation.ts';
import { MessagingActions } from './store/messaging-actions.ts';
import { MessagingApiService } from './messaging-api-service.ts';
import { MessagingEffects } from './store/messaging-effects.ts';
import { EMPTY_THREAD, type Thread, messagingFeature } from './store/messaging-store.ts';

/** The shortest time between two fetches of an open conversation, in milliseconds. */
const REFRESH_PAUSE = 2000;

/** The signed-in person's conversations and their messages. */
@Service()
export class MessagingFacade {
  private readonly api = inject(MessagingApiService);
  private readonly badges = inject(BadgeManagerService);
  private readonly failures = inject(FailureService);
  private readonly injector = inject(EnvironmentInjector);
  private readonly myHash = inject(AuthInfoService).authPersonHash;
  private readonly navigator = inject(ConversationNavigatorService);
  private readonly push = inject(FirebaseMessaging);
  private readonly store = inject(Store);
  private readonly byId = this.store.selectSignal(messagingFeature.selectConversations);
  private readonly threads = this.store.selectSignal(messagingFeature.selectThreads);
  private readonly hadUnread = this.store.selectSignal(messagingFeature.selectHadUnread);
  private lastTempId = 0;

  readonly list = this.store.selectSignal(messagingFeature.selectList);
  /**
   * The newest first, then those without messages. Conversations that a moderator has only opened
   * are left out.
   */
  readonly conversations = computed(() =>
    Object.values(this.byId())
      .filter(({ participants }) => participants.includes(this.myHash()))
      .sort((a, b) => timeOf(b) - timeOf(a)),
  );
  readonly hasUnreadMessages = computed(
    () =>
      (this.hadUnread() && !this.list().isLoaded) ||
      this.conversations().some(
        ({ lastMessageDate, readStatus }) => lastMessageDate && !readStatus,
      ),
  );

  constructor() {
    inject(ReducerManager).addReducer(messagingFeature.name, messagingFeature.reducer);
    inject(EffectSources).addEffects(inject(MessagingEffects));
    this.protectUnsentMessages();
    const failedTexts = inject(FailedTextsService);
    // An effect would run with the next frame, and the page may be closed before that.
    this.store
      .select(messagingFeature.selectThreads)
      .subscribe(threads => untracked(() => failedTexts.keep(threads)));
    // Once the list has loaded, the dot on the messages button depends on it.
    refreshOn(CONVERSATION_FEED, {
      reload: () => this.list().isLoaded && this.fetchConversations(),
    });
  }

  /** Listens to pushed messages, and updates the dot on the header's messages button. */
  startup(): void {
    const decode = decodePushData('newDm', NewDirectMessageSchema, this.failures.report);
    const received$ = this.push.messageReceived$.pipe(decode, share());
    received$.subscribe(notice => {
      const { conversationId } = notice;
      const message = fromNotice(notice);
      this.store.dispatch(MessagingActions.receiveNewMessage({ conversationId, message }));
      if (!this.getConversation(conversationId)) {
        this.store.dispatch(MessagingActions.fetchConversation({ conversationId }));
      }
    });
    // The user's own messages from other devices aren't pushed, so fetch the open conversation. Many
    // messages in a short time cause few fetches.
    const isOpen = ({ conversationId }: { readonly conversationId: number }) =>
      this.navigator.isShowing(conversationId);
    received$
      .pipe(
        filter(isOpen),
        throttleTime(REFRESH_PAUSE, undefined, { leading: true, trailing: true }),
        filter(isOpen),
      )
      .subscribe(({ conversationId }) => this.fetchThread(conversationId));
    this.push.notificationClicked$.pipe(decode).subscribe(() => {
      this.push.clearLastNotificationClicked();
      this.store.dispatch(MessagingActions.clickNewMessageNotification());
    });
    effect(() => this.badges.setBadgeCount(BadgeName.MESSAGES, Number(this.hasUnreadMessages())), {
      injector: this.injector,
    });
  }

  getConversation(id: number): Conversation | undefined {
    return this.byId()[id];
  }

  getThread(conversationId: number): Thread {
    return this.threads()[conversationId] ?? EMPTY_THREAD;
  }

  /** Leaves out messages that aren't sent yet. */
  getNewestMessage(conversationId: number): DirectMessage | undefined {
    return this.getThread(conversationId).messages.findLast(({ unsent }) => !unsent);
  }

  fetchConversations(): void {
    this.store.dispatch(MessagingActions.fetchConversations());
  }

  /** Fetches the conversation and its messages. Loaded messages stay visible meanwhile. */
  fetchThread(conversationId: number): void {
    this.store.dispatch(MessagingActions.fetchMessages({ conversationId }));
    this.store.dispatch(MessagingActions.fetchConversation({ conversationId }));
  }

  /** Takes in fetched messages as if the newest had just been pushed, unless it was read elsewhere. */
  receiveMessages(conversation: Conversation, messages: readonly DirectMessage[]): void {
    const conversationId = conversation.id;
    this.store.dispatch(MessagingActions.fetchMessagesSuccess({ conversationId, messages }));
    const message = this.getNewestMessage(conversationId);
    if (message)
      this.store.dispatch(MessagingActions.receiveNewMessage({ conversationId, message }));
    this.store.dispatch(MessagingActions.fetchConversationSuccess({ conversation }));
  }

  /** Returns the ID of the conversation with these people, which may exist already. */
  startConversation(personHashes: readonly string[]): Promise<number> {
    return this.api.startConversation(personHashes);
  }

  sendMessage(conversationId: number, body: string, assetPathList: readonly string[] = []): void {
    const message: DirectMessage = {
      id: --this.lastTempId,
      body,
      authorPersonHash: this.myHash(),
      createdDate: correctedTime(),
      statusMap: {},
      images: [],
      unsent: { hasFailed: false, assetPathList },
    };
    this.store.dispatch(MessagingActions.sendMessage({ conversationId, message }));
  }

  /** Sends a failed message again. Does nothing while it is on its way. */
  resendMessage(conversationId: number, messageId: number): void {
    const failed = this.getThread(conversationId).messages.find(({ id }) => id === messageId);
    if (!failed?.unsent?.hasFailed) return;
    const message = { ...failed, unsent: { ...failed.unsent, hasFailed: false } };
    this.store.dispatch(MessagingActions.sendMessage({ conversationId, message }));
  }

  markConversationAsRead(conversationId: number): void {
    this.store.dispatch(MessagingActions.markConversationAsRead({ conversationId }));
    // Only the list shows whether another conversation is still unread.
    if (!this.list().isLoaded) this.fetchConversations();
  }

  /** Messages are sent only while the page is open, so ask before a reload or a change of Sorla. */
  private protectUnsentMessages(): void {
    const unsavedChanges = inject(UnsavedChanges);
    const hasUnsent = computed(() =>
      Object.values(this.threads()).some(({ messages }) => messages.at(-1)?.unsent),
    );
    effect(onCleanup => {
      if (!hasUnsent()) return;
      onCleanup(
        unsavedChanges.add({
          isChanged: hasUnsent,
          question: () => MessagingMessages.DISCARD_UNSENT,
          layer: null,
          isGuess: () => false,
          isLostBy: () => false,
        }),
      );
    });
  }
}
