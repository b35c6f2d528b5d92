/*
 * Loads the conversations once with the people in them, then filters them in the browser by the
 * names of those people. The search field writes `query`, and `shown` combines it with the loaded
 * list, so typing causes no new request. The template tells apart a list with results, a search
 * without a match and a Sorla without conversations.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { concatMap } from 'rxjs';
import { fuzzySearch } from '#domain/fuzzy-search/fuzzy-search.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import type { Conversation } from '#app/community/messaging/conversation.ts';
import { ConversationNavigatorService } from '#app/community/messaging/conversation-navigator-service.ts';
import { ConversationPeopleService } from '#app/community/messaging/conversation-people-service.ts';
import { MessagingApiService } from '#app/community/messaging/messaging-api-service.ts';
import { DmListFeedComponent } from '#app/community/messaging/components/dm-list-feed-component.ts';
import { SlSearchActiveRouteComponent } from '#app/shell/search/sl-search-active-route-component.ts';
import { DirectMessagesMessages } from './moderation-messages.ts';

/** All conversations in the Sorla, which managers can read. */
@Component({
  selector: 'sl-moderation-direct-messages',
  imports: [
    DmListFeedComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlSearchActiveRouteComponent,
  ],
  template: `
    <sl-search-active-route
      [searchPlaceholder]="messages.SEARCH"
      (searchQueryChange)="query.set($event)"
    />
    <sl-load-status [source]="conversations" [failed]="messages.LOAD_FAILED" />
    @if (shown(); as shown) {
      @if (shown.length) {
        <p role="status">{{ messages.SHOWING(shown.length) }}</p>
        <sl-dm-list-feed [conversations]="shown" (clickConversationPreview)="open($event)" />
      } @else if (query()) {
        <sl-empty-state [title]="messages.NO_MATCH" [subtitle]="messages.NO_MATCH_HINT" />
      } @else {
        <sl-empty-state [title]="messages.NONE" [subtitle]="messages.NONE_HINT" />
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.75rem;
    }
    p {
      margin: 0;
      font: var(--sl-type-body-sm);
      color: var(--sl-text-muted);
    }
  `,
})
export default class ModerationDirectMessagesComponent {
  private readonly api = inject(MessagingApiService);
  private readonly navigator = inject(ConversationNavigatorService);
  private readonly people = inject(ConversationPeopleService);

  protected readonly messages = DirectMessagesMessages;
  protected readonly query = signal('');
  protected readonly conversations = rxResource({
    stream: () =>
      this.api.getAllConversations().pipe(
        concatMap(async conversations => {
          // The list is passed on only after the people have been loaded, because the search reads
          // their names. If this step rejects, the resource fails and the load status shows its
          // message.
          await this.people.load(conversations);
          return conversations;
        }),
      ),
  });
  protected readonly shown = computed(() => {
    // While loading or after a failure the result is `undefined`, so the template shows the load
    // status alone. The check also matters because reading the value of a failed resource throws.
    // An empty array is truthy and therefore still reaches the empty states.
    if (!this.conversations.hasValue()) return undefined;
    const all = this.conversations.value();
    // All names of a conversation form one text, such as "A, B", so a query can match any of its
    // people.
    const namesOf = (conversation: Conversation) =>
      this.people
        .peopleOf(conversation)
        .map(({ displayName }) => displayName)
        .join(', ');
    // An empty query skips the search and keeps the loaded order.
    return this.query() ? fuzzySearch(all, namesOf, this.query()) : all;
  });

  protected open({ id }: Conversation): void {
    void this.navigator.navigateByConversationId(id, true);
  }
}
