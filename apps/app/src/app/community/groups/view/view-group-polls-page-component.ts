/*
 * Shows one group's polls as a stream, together with a search template for the same group and a
 * button that starts a new poll. GroupPageService supplies the group, its hash and the polls
 * client, so the list and the search follow the group that the service holds. Two permission
 * signals build on each other: the first picks the hint of the empty list, and the second, which
 * includes the first, shows the button. An update of the feeds restarts the stream through the
 * scroller in the template.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { ContentTypeString } from '#domain/content/content-type-string.ts';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { ContentBuilderService } from '#app/community/content/content-builder-service.ts';
import { onFeedsUpdate } from '#app/community/content/on-feeds-update.ts';
import { SlPollMiniCardComponent } from '#app/community/content-cards/components/sl-poll-mini-card-component.ts';
import { SlSearchContentComponent } from '#app/community/content-search/components/sl-search-content-component.ts';
import { ContentLinkDirective } from '#app/community/content/components/content-link-directive.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SearchAreaDirective } from '#app/shell/search/search-area-directive.ts';
import { GroupPageMessages } from '../groups-messages.ts';
import { GroupPageService } from './group-page-service.ts';

/** The live list of the group's polls. */
@Component({
  selector: 'sl-view-group-pollss-page',
  imports: [
    ContentLinkDirective,
    SearchAreaDirective,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlPollMiniCardComponent,
    SlSearchContentComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    <ng-template
      slSearchArea
      #area="slSearchArea"
      [placeholder]="messages.SEARCH_POLLS(page.group()?.name)"
    >
      <sl-search-content contentType="POLL" [groupHashes]="page.hash()" [query]="area.query()" />
    </ng-template>
    @if (canCreate()) {
      <div class="page-actions">
        <sl-btn icon="sl-add" (pressed)="create()">{{ messages.ADD_POLL }}</sl-btn>
      </div>
    }
    <sl-stream-scroller
      slStreamControl="viewGroupPollFeed"
      rpcStream="streamPollsV2"
      rpcControl="streamPollsV2Control"
      [service]="page.polls"
      [filter]="filter()"
    >
      <ng-template let-poll let-context="itemId" [slStreamItem]="page.polls.streamPollsV2">
        <sl-poll-mini-card
          role="article"
          tabindex="0"
          [slContentLink]="context"
          [content]="poll"
          [context]="context"
        />
      </ng-template>
      <sl-empty-state
        sl-stream-empty
        [title]="messages.POLLS_EMPTY"
        [subtitle]="canPost() ? messages.POLLS_EMPTY_HINT : ''"
      />
    </sl-stream-scroller>
  `,
  styleUrl: './group-tab.css',
})
export class ViewGroupPollsPageComponent {
  private readonly builder = inject(ContentBuilderService);
  private readonly groups = inject(GroupsFacade);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly scroller = viewChild.required(SlStreamScrollerComponent);
  protected readonly page = inject(GroupPageService);

  protected readonly messages = GroupPageMessages;
  /**
   * A computed value hands the scroller the same object until the hash changes, and a new one
   * after that. A getter would build a new object on each check and look like a changed filter
   * each time.
   */
  protected readonly filter = computed(() => ({ groupHashes: this.page.hash() }));
  /**
   * Asks about this group in particular. The group may still be undefined, as the template's ?.
   * allows for, and is passed on as it is.
   */
  protected readonly canPost = computed(() =>
    this.groups.canPostContentTypeToGroup(this.page.group(), Permission.GROUP_CONTENT_POLL_CREATE),
  );
  /**
   * Needs both the right to post polls in this group and the user's general permission to create
   * them. Someone with the first alone sees the hint of the empty list but no button.
   */
  protected readonly canCreate = computed(
    () => this.canPost() && this.permissions.hasPermission(Permission.CONTENT_POLL_CREATE),
  );

  constructor() {
    // The query is read inside the callback, because the view doesn't exist yet while the
    // constructor runs.
    onFeedsUpdate(() => this.scroller().restartStream());
  }

  protected create(): void {
    // Without 'preserve' the router would drop the current query parameters on the way to the new
    // route. The result of the navigation isn't awaited.
    void this.router.navigate(this.builder.createRoute(ContentTypeString.POLL), {
      queryParamsHandling: 'preserve',
    });
  }
}
