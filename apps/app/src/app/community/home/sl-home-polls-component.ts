/*
 * Streams the polls through the client of HomeListsService and draws each as a card with a link
 * and a context menu. Unlike a group's list of polls, it passes no filter to the scroller. Two
 * permissions are kept apart: creating polls affects the hint of the empty list, and managing them
 * affects what the cards reveal. When the feeds are updated, the component restarts the stream
 * through the scroller in its template.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { onFeedsUpdate } from '#app/community/content/on-feeds-update.ts';
import { SlPollShortCardComponent } from '#app/community/content-cards/components/sl-poll-short-card-component.ts';
import { ContentContextMenuDirective } from '#app/community/content/components/content-context-menu-directive.ts';
import { ContentLinkDirective } from '#app/community/content/components/content-link-directive.ts';
import { SlPageHeadingComponent } from '#app/community/content/components/sl-page-heading-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { HomeConstants } from './home-constants.ts';
import { HomeListsService } from './home-lists-service.ts';
import { SlHomeActionButtonComponent } from './sl-home-action-button-component.ts';

/**
 * The live list of the Sorla's polls. People who manage polls see the results without answering.
 */
@Component({
  selector: 'sl-home-polls',
  imports: [
    ContentContextMenuDirective,
    ContentLinkDirective,
    SlEmptyStateComponent,
    SlHomeActionButtonComponent,
    SlPageHeadingComponent,
    SlPollShortCardComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    <sl-home-action-button />
    <sl-stream-scroller
      class="column"
      slStreamControl="AdminPolls"
      rpcStream="streamPollsV2"
      rpcControl="streamPollsV2Control"
      [service]="client"
    >
      <sl-page-heading sl-before-stream-items icon="polls-o" [heading]="messages.POLLS" />
      <ng-template let-poll let-context="itemId" [slStreamItem]="client.streamPollsV2">
        <sl-poll-short-card
          role="article"
          tabindex="0"
          [slContentLink]="context"
          [slContentContextMenu]="context"
          [content]="poll"
          [context]="context"
          [pinned]="poll.pinned"
          [showVotes]="managesPolls()"
          [showResultsAlways]="managesPolls()"
        />
      </ng-template>
      <sl-empty-state
        sl-stream-empty
        [title]="messages.POLLS_EMPTY"
        [subtitle]="canCreatePolls() ? messages.POLLS_EMPTY_HINT : ''"
      />
    </sl-stream-scroller>
  `,
  styleUrl: './home-page.css',
})
export default class SlHomePollsComponent {
  private readonly permissions = inject(PermissionsService);
  /**
   * The template holds one scroller, outside any condition, so the required query is met as soon
   * as the view is created.
   */
  private readonly scroller = viewChild.required(SlStreamScrollerComponent);

  /**
   * The scroller calls the stream by its name on this client, and the item template refers to the
   * same method. If one of them changes, the other has to follow.
   */
  protected readonly client = inject(HomeListsService).polls;
  protected readonly messages = HomeConstants;
  /**
   * Affects the hint alone. The add button is a component of its own that makes its own checks, so
   * it can be present without the hint or the other way round.
   */
  protected readonly canCreatePolls = computed(() =>
    this.permissions.hasPermission(Permission.CONTENT_POLL_CREATE),
  );
  /**
   * Sets both showVotes and showResultsAlways on each card, so the two are on or off together. As
   * a signal it also updates cards that are already drawn when the permissions change.
   */
  protected readonly managesPolls = computed(() =>
    this.permissions.hasPermission(Permission.SORLA_POLLS_MANAGE),
  );

  constructor() {
    // Looks up the scroller at the time of the update. Reading the required query directly in the
    // constructor would throw, since the view comes later.
    onFeedsUpdate(() => this.scroller().restartStream());
  }
}
