import {
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  resource,
  untracked,
} from '@angular/core';
import { fuzzySearch } from '#domain/fuzzy-search/fuzzy-search.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { CONVERSATION_FEED } from '#app/shell/header/conversation-feed.ts';
import { PortalLayoutSectionComponent } from '#app/shell/portal/portal-layout-section-component.ts';
import { GlobalSearchConfig } from '#app/shell/search/global-search-config.ts';
import { GlobalSearchService } from '#app/shell/search/global-search-service.ts';
import { ConversationNavigatorService } from '../conversation-navigator-service.ts';
import { ConversationPeopleService } from '../conversation-people-service.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import type { Conversation } from '../conversation.ts';
import { MessagingFacade } from '../messaging-facade.ts';
import { DmListFeedComponent } from '../components/dm-list-feed-component.ts';

/** The user's conversations, and the search among them. */
@Component({
  selector: 'sl-dm-list',
  imports: [
    DmListFeedComponent,
    PortalLayoutSectionComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
  ],
  templateUrl: './dm-list-component.html',
  styleUrl: './dm-list-component.css',
  host: { '[class.beside-sheet]': 'navigator.isOverlayOpen()' },
})
export default class DmListComponent {
  private readonly auth = inject(AuthInfoService);
  private readonly messaging = inject(MessagingFacade);
  private readonly people = inject(ConversationPeopleService);
  private readonly sorla = inject(SorlaFacade);
  protected readonly navigator = inject(ConversationNavigatorService);
  protected readonly search = inject(GlobalSearchService);
  protected readonly searchConfig = GlobalSearchConfig;
  protected readonly messages = MessagingMessages;

  protected readonly isModuleOn = computed(() =>
    this.sorla.getModuleEnabled(ModuleToggleKey.DM_ENABLED),
  );
  /** No school lets these students write to anybody. */
  protected readonly canWrite = computed(
    () => this.auth.authInfo()?.role !== SorlaRoleType.READ_ONLY,
  );
  private readonly names = resource({
    params: () => (this.messaging.list().isLoaded ? this.messaging.conversations() : undefined),
    loader: ({ params }) => this.people.load(params),
  });
  /** The rows appear when the first names have loaded, and stay while more names load. */
  protected readonly isReady = linkedSignal<boolean, boolean>({
    source: () => this.names.status() === 'resolved',
    computation: (isResolved, before) => isResolved || !!before?.value,
  });
  protected readonly status = {
    isLoading: () => !this.isReady() && !this.status.error(),
    error: (): unknown => this.messaging.list().error ?? this.names.error(),
    reload: () => {
      this.messaging.fetchConversations();
      this.names.reload();
    },
  };

  protected readonly feed = computed(() =>
    this.messaging.conversations().filter(({ lastMessageDate }) => lastMessageDate),
  );
  protected readonly results = computed(() => {
    const namesOf = (conversation: Conversation) =>
      this.people
        .othersOf(conversation)
        .map(({ displayName }) => displayName)
        .join(' ');
    return fuzzySearch(this.messaging.conversations(), namesOf, this.search.value());
  });

  constructor() {
    inject(FirebaseMessaging).requestPermission().catch(inject(FailureService).report);
    refreshOn(CONVERSATION_FEED, { reload: () => this.messaging.fetchConversations() });
    // The school's settings from the last visit are shown first. They may have changed, so load
    // them again.
    effect(() => {
      if (this.isModuleOn()) untracked(() => this.messaging.fetchConversations());
    });
  }

  protected async onConversationClick({ id }: Conversation): Promise<void> {
    await this.search.close();
    await this.navigator.navigateByConversationId(id);
  }
}
