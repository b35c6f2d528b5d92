import { DestroyRef, Service, computed, effect, inject, resource, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { lastValueFrom, map } from 'rxjs';
import { IMAGE_UPLOAD_ACCEPT } from '#domain/file/matches-accept.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FileUploader } from '#ui/source/file-uploader.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectSessionKey } from '#app/session/session-key.ts';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { CONVERSATION_FEED } from '#app/shell/header/conversation-feed.ts';
import { type Conversation, timeOf } from '../conversation.ts';
import { ConversationPeopleService } from '../conversation-people-service.ts';
import { MessagingApiService } from '../messaging-api-service.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import { MessagingFacade } from '../messaging-facade.ts';
import { shortenFileName } from './shorten-file-name.ts';

/** The conversation that the route names, with its messages and people. */
@Service({ autoProvided: false })
export class OpenConversationService {
  private readonly api = inject(MessagingApiService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly conversationPeople = inject(ConversationPeopleService);
  private readonly failures = inject(FailureService);
  private readonly lifetime = inject(DestroyRef);
  private readonly messaging = inject(MessagingFacade);
  private readonly people = inject(PeopleFacade);
  private readonly sessionKey = injectSessionKey();
  private readonly sorla = inject(SorlaFacade);
  private readonly uploader = inject(FileUploader);
  private readonly uploads = injectCallRunner();
  private isChecking = false;
  /** The last message for which all were fetched, by its time. It may not be among them, if it was deleted. */
  private checkedTime = 0;

  readonly id = toSignal(
    inject(ActivatedRoute).paramMap.pipe(map(params => parseInt(params.get('id') ?? '', 10) || 0)),
    { requireSync: true },
  );
  readonly conversation = computed(() => this.messaging.getConversation(this.id()));
  readonly thread = computed(() => this.messaging.getThread(this.id()));
  readonly participants = computed(() => this.conversationPeople.peopleOf(this.conversation()));
  readonly others = computed(() => this.conversationPeople.othersOf(this.conversation()));
  readonly isUploading = this.uploads.isRunning;

  /** Always fetched again, because the people to whom the user may write can have changed. */
  private readonly freshPeople = resource({
    params: computed(() => this.conversation()?.participants.join()),
    loader: ({ params }) => this.people.requestFetchPeopleFromBackend(params.split(',')),
  });
  readonly isLoaded = computed(
    () =>
      this.thread().isLoaded &&
      (!!this.participants().length || this.freshPeople.status() === 'resolved'),
  );
  readonly status = {
    isLoading: () => !this.isLoaded() && !this.status.error(),
    error: (): unknown => this.thread().error ?? this.freshPeople.error(),
    reload: () => {
      this.messaging.fetchThread(this.id());
      this.freshPeople.reload();
    },
  };

  /** The reason why the user can't write here, if there is one. */
  readonly disabledReason = computed(() => {
    const { OFF_BY_PREFERENCE, OFF_FOR_OTHERS, OFF_FOR_SCHOOL, OFF_FOR_YOU } = MessagingMessages;
    // A moderator can read any conversation.
    const isMember = this.conversation()?.participants.includes(this.authInfo.authPersonHash());
    if (!isMember) return MessagingMessages.NOT_A_MEMBER;
    if (!this.sorla.getModuleEnabled(ModuleToggleKey.DM_ENABLED)) return OFF_FOR_SCHOOL;
    if (this.authInfo.dmDisabled()) return OFF_FOR_YOU;
    const hasChoice =
      this.authInfo.hasAuthResponse() &&
      this.sorla.getSetting('FEATURE_DIRECT_MESSAGING_PERSONAL_PREFERENCE');
    if (hasChoice && !this.authInfo.dmPersonalPreference()) return OFF_BY_PREFERENCE;
    return this.others().some(({ dmEnabled }) => dmEnabled) ? undefined : OFF_FOR_OTHERS;
  });

  constructor() {
    effect(() => {
      const id = this.id();
      untracked(() => this.messaging.fetchThread(id));
    });
    refreshOn(CONVERSATION_FEED, { reload: () => this.messaging.fetchThread(this.id()) });
    // Messages may have failed because the user may no longer write here. The composer then shows
    // the reason.
    const failedCount = computed(
      () => this.thread().messages.filter(({ unsent }) => unsent?.hasFailed).length,
    );
    effect(() => {
      if (failedCount() && navigator.onLine) untracked(() => this.refreshPeopleQuietly());
    });
  }

  /**
   * Takes in messages that weren't pushed. There can be thousands, so fetches them only if the last one is
   * missing. Fails quietly, because the next check follows soon.
   */
  async checkForMessages(): Promise<void> {
    if (this.isChecking || !this.thread().isLoaded) return;
    this.isChecking = true;
    const [id, sessionKey] = [this.id(), this.sessionKey()];
    const isOpen = () =>
      !this.lifetime.destroyed && id === this.id() && sessionKey === this.sessionKey();
    try {
      const conversation = await this.api.getConversation(id);
      if (!isOpen() || this.isUpToDate(conversation)) return;
      const messages = await lastValueFrom(this.api.getMessages(id));
      if (!isOpen()) return;
      this.checkedTime = timeOf(conversation);
      this.messaging.receiveMessages(conversation, messages);
    } catch (error) {
      this.failures.report(error);
    } finally {
      this.isChecking = false;
    }
  }

  /** Sends the pictures as one message, or none of them if an upload fails. */
  async uploadPendingFiles(files: readonly File[]): Promise<void> {
    const [id, sessionKey] = [this.id(), this.sessionKey()];
    const send = async () => {
      const batch = new AbortController();
      const { signal } = batch;
      const upload = (file: File) =>
        this.uploader.uploadFile(shortenFileName(file), IMAGE_UPLOAD_ACCEPT, { signal });
      // "Try again" uploads all pictures, so the other uploads end with the first that fails.
      const assetPaths = await Promise.all(files.map(upload)).finally(() => batch.abort());
      if (sessionKey === this.sessionKey()) this.messaging.sendMessage(id, '', assetPaths);
    };
    await this.uploads.run(send, { failed: MessagingMessages.UPLOAD_FAILED });
  }

  private isUpToDate(conversation: Conversation): boolean {
    const time = timeOf(conversation);
    // A message sent from here keeps this device's time until it is fetched, so it counts as missing.
    // Somebody else may have written just before it.
    const newest = this.messaging.getNewestMessage(conversation.id);
    return time === this.checkedTime || time === newest?.createdDate.getTime();
  }

  private refreshPeopleQuietly(): void {
    const participants = this.conversation()?.participants ?? [];
    this.people.requestFetchPeopleFromBackend(participants).catch(this.failures.report);
  }
}
