/*
 * Shows the content feed as a stream that is narrowed to challenges, below a heading and the
 * button for adding content. The stream's client and name come from the challenge data folder, and
 * the scroller opens the stream with them and the fixed filter. One permission signal shapes the
 * rest of the page: the button in the heading and what the empty list says. The class is the
 * default export because the route loads it with a bare import.
 */
import { Component, computed, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import {
  CHALLENGES_STREAM,
  ChallengeListsService,
} from '#app/community/challenge-data/challenge-lists-service.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import { SlContentFeedItemComponent } from '#app/community/content-cards/components/sl-content-feed-item-component.ts';
import { SlPageHeadingComponent } from '#app/community/content/components/sl-page-heading-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { HomeConstants } from './home-constants.ts';
import { SlHomeActionButtonComponent } from './sl-home-action-button-component.ts';

/** The live list of challenges in the Sorla and in the user's groups. */
@Component({
  selector: 'sl-home-challenges',
  imports: [
    SlBtnComponent,
    SlContentFeedItemComponent,
    SlEmptyStateComponent,
    SlHomeActionButtonComponent,
    SlPageHeadingComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    <sl-home-action-button />
    <div class="column">
      <sl-page-heading
        icon="flag-icon"
        [heading]="messages.CHALLENGES"
        [subtitle]="messages.CHALLENGES_HINT"
      >
        @if (canCreateChallenges()) {
          <sl-btn
            variant="outlined"
            size="small"
            [canGrow]="false"
            (pressed)="routes.gotoAdminSummary()"
            >{{ messages.YOUR_CHALLENGES }}</sl-btn
          >
        }
      </sl-page-heading>
      <sl-stream-scroller
        rpcStream="streamContentFeed"
        rpcControl="streamContentFeedControl"
        [slStreamControl]="streamName"
        [service]="client"
        [filter]="feedFilter"
      >
        <ng-template let-item let-context="itemId" [slStreamItem]="client.streamContentFeed">
          <sl-content-feed-item [content]="item" [context]="context" />
        </ng-template>
        <sl-empty-state
          sl-stream-empty
          [title]="messages.CHALLENGES_EMPTY"
          [subtitle]="canCreateChallenges() ? messages.CHALLENGES_EMPTY_HINT : ''"
          [icons]="canCreateChallenges() ? icons : []"
        />
      </sl-stream-scroller>
    </div>
  `,
  styleUrl: './home-page.css',
})
export default class SlHomeChallengesComponent {
  private readonly permissions = inject(PermissionsService);
  /**
   * The template uses this client twice, as the scroller's service and, through its
   * streamContentFeed method, for the item template. Both have to name the same stream as
   * rpcStream.
   */
  protected readonly client = inject(ChallengeListsService).feed;
  protected readonly routes = inject(ChallengesRouteService);

  protected readonly messages = HomeConstants;
  /**
   * Taken from the file of ChallengeListsService rather than written out here, so that the name is
   * kept in one place.
   */
  protected readonly streamName = CHALLENGES_STREAM;
  /**
   * The RPC is the general content feed, so without this filter the list would ask for other kinds
   * of content too. The object is created once and stays the same for the scroller.
   */
  protected readonly feedFilter = { contentType: 'CHALLENGE' };
  /**
   * Passed to the empty state for people who may create challenges; others get an empty array,
   * along with an empty subtitle.
   */
  protected readonly icons = [
    { icon: 'post', text: 'Add' },
    { icon: 'challenges-o', text: 'Challenge' },
  ];
  /**
   * Controls three things at once: the button that leads to the admin summary, and the hint and
   * the icons of the empty list.
   */
  protected readonly canCreateChallenges = computed(() =>
    this.permissions.hasPermission(Permission.CONTENT_CHALLENGE_CREATE),
  );
}
