/*
 * Shows the current user's challenges as a live stream, with a header, column labels and a way to
 * create another one. The scroller passes each entry to a row, whose events lead to the
 * challenge's responses or to the people invited to it. Whether the stream is empty is read back
 * from the scroller: the header and labels then give way to the empty state, which has its own
 * button for creating. Both buttons depend on `mayCreate`.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import {
  ChallengeListsService,
  OWN_CHALLENGES_STREAM,
} from '#app/community/challenge-data/challenge-lists-service.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { ChallengeSelector } from '../challenge-selector.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { injectMayCreateChallenge } from '../inject-may-create-challenge.ts';
import { ChallengesSummaryAdminPageItemComponent } from './challenges-summary-admin-page-item-component.ts';

/** The challenges that the user has created. */
@Component({
  selector: 'sl-challenges-summary-admin-page',
  imports: [
    ChallengesSummaryAdminPageItemComponent,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    @if (!isEmpty()) {
      <header>
        <p>{{ messages.ENGAGE }} {{ messages.ENGAGE_SCHOOL }}</p>
        @if (mayCreate()) {
          <div class="page-actions">
            <sl-btn icon="sl-add" (pressed)="create()">{{ messages.CREATE_NEW }}</sl-btn>
          </div>
        }
      </header>
      <div class="labels" aria-hidden="true">
        @for (label of labels; track label) {
          <span>{{ label }}</span>
        }
      </div>
    }
    <sl-stream-scroller
      slTrimmed
      rpcStream="streamContentFeed"
      rpcControl="streamContentFeedControl"
      [slStreamControl]="streamName"
      [service]="client"
      [filter]="filter"
    >
      <ng-template let-item let-context="itemId" [slStreamItem]="client.streamContentFeed">
        @if (item.view.case === 'shortChallengeCard') {
          <sl-challenges-summary-admin-page-item
            [challengeContextHash]="context"
            [challengeItem]="item.view.value"
            (opened)="routes.gotoAdminResponses(context)"
            (invitesClick)="showInvited(context)"
          />
        }
      </ng-template>
      <sl-empty-state
        sl-stream-empty
        imageAsset="assets/empty-home/post-ftue-graphic.svg"
        [title]="messages.ENGAGE"
        [subtitle]="messages.ENGAGE_STUDENTS"
        [actionButtonLabel]="mayCreate() ? messages.CREATE_FIRST : ''"
        (handleAction)="create()"
      />
    </sl-stream-scroller>
  `,
  styleUrl: './admin-page.css',
})
export default class ChallengesSummaryAdminPageComponent {
  private readonly selector = inject(PeopleSelectorService);
  private readonly scroller = viewChild.required(SlStreamScrollerComponent);
  /**
   * The template also refers to methods of this client by text, `streamContentFeed` and
   * `streamContentFeedControl`, so a renamed method must be changed there too.
   */
  protected readonly client = inject(ChallengeListsService).feed;
  protected readonly routes = inject(ChallengesRouteService);

  protected readonly messages = ChallengesMessages;
  protected readonly streamName = OWN_CHALLENGES_STREAM;
  /**
   * Nothing in it changes, so one constant object is enough and the scroller keeps the same
   * reference. The template still checks the case of each entry, and one that isn't a
   * `shortChallengeCard` renders no row.
   */
  protected readonly filter = { filterByCurrentUser: true, contentType: 'CHALLENGE' };
  /**
   * The order must match the cells of the row component: title, responses, due date, active tag,
   * invitations and edit button. The texts are also the `track` keys of the loop, so they need to
   * differ from each other.
   */
  protected readonly labels = [
    ChallengesMessages.CHALLENGE,
    ChallengesMessages.RESPONSES,
    ChallengesMessages.DATE,
    ChallengesMessages.ACTIVE,
    ChallengesMessages.INVITATIONS,
    ChallengesMessages.EDIT,
  ];
  protected readonly mayCreate = injectMayCreateChallenge();
  protected readonly isEmpty = computed(() => this.scroller().isStreamEmpty());

  protected create(): void {
    this.routes.gotoCreate();
  }

  /**
   * Opens the selector for the challenge of the pressed row. The result isn't awaited, because
   * this page does nothing with it: the rows take newer counts from `ChallengeInvitesService`.
   */
  protected showInvited(contextHash: string): void {
    const options = { title: 'Challenge Invites', data: { contextHash } };
    void this.selector.open(ChallengeSelector, 'invited', options);
  }
}
