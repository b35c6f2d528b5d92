/*
 * Lists the responses to one challenge as a live stream, which a manager can narrow by approval
 * state. The route's `id` drives a resource that loads the challenge, and the list is rendered
 * only once that has a value, because `requiresApproval` decides about the chips, the approval
 * buttons and the `approved` part of the stream filter. A change of the challenge or of the chip
 * yields a new filter object for the scroller. Opening a row stores the response and the state
 * under the challenge's id and then opens the challenge.
 */
import { Component, computed, inject, input, resource, signal, viewChild } from '@angular/core';
import { ChallengeApprovalState } from '#domain/challenge/challenge-values.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import {
  ADMIN_RESPONSES_STREAM,
  ChallengeResponsesService,
} from '#app/community/challenge-data/challenge-responses-service.ts';
import { ChallengeContentInfoService } from '#app/community/challenge-data/challenge-content-info-service.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { injectMayCreateChallenge } from '../inject-may-create-challenge.ts';
import { ChallengeResponsesAdminPageItemComponent } from './challenge-responses-admin-page-item-component.ts';

/**
 * The empty text stands for no restriction. It is falsy, which `streamFilter` and `open` rely on.
 */
type Filter = ChallengeApprovalState | '';

/** The responses to a challenge, for people who manage it. */
@Component({
  selector: 'sl-challenge-responses-admin-page',
  imports: [
    ChallengeResponsesAdminPageItemComponent,
    SlBtnComponent,
    SlChipComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
  ],
  template: `
    <header>
      <sl-btn variant="icon-secondary" icon="back" (pressed)="routes.gotoAdminSummary(true)">{{
        messages.BACK
      }}</sl-btn>
      <h1 class="header-lg">{{ title() || messages.RESPONSES }}</h1>
      @if (challenge.hasValue()) {
        <sl-btn variant="outlined" (pressed)="routes.openChallengePeopleOverlay(id())">{{
          messages.PEOPLE
        }}</sl-btn>
      }
    </header>
    <sl-load-status [source]="challenge" [failed]="messages.LOAD_FAILED" />
    @if (challenge.hasValue()) {
      @if (requiresApproval()) {
        <div class="filters">
          @for (state of states; track state) {
            <sl-chip [active]="filter() === state" (pressed)="filter.set(state)">{{
              messages.STATES[state]
            }}</sl-chip>
          }
        </div>
      }
      @if (!isEmpty()) {
        <div class="labels responses" aria-hidden="true">
          <span></span>
          <span>{{ messages.RESPOND_DATE }}</span>
          <span>{{ messages.LIKES_COMMENTS }}</span>
          <span></span>
          @if (requiresApproval()) {
            <span></span>
          }
        </div>
      }
      <sl-stream-scroller
        slTrimmed
        clearOnRestart
        rpcStream="streamResponsesAdmin"
        rpcControl="streamResponsesAdminControl"
        [slStreamControl]="streamName"
        [service]="client"
        [filter]="streamFilter()"
      >
        <ng-template let-response let-context="itemId" [slStreamItem]="client.streamResponsesAdmin">
          <sl-challenge-responses-admin-page-item
            [responseItem]="response"
            [hideApprovalButtons]="!requiresApproval()"
            (opened)="open(context)"
          />
        </ng-template>
        <sl-empty-state
          sl-stream-empty
          [title]="messages.NO_RESPONSES"
          [subtitle]="mayCreate() ? messages.ENGAGE + ' ' + messages.ENGAGE_STUDENTS : ''"
          [actionButtonLabel]="mayCreate() ? messages.CREATE : ''"
          (handleAction)="routes.gotoCreate()"
        />
      </sl-stream-scroller>
    }
  `,
  styleUrl: './admin-page.css',
})
export default class ChallengeResponsesAdminPageComponent {
  private readonly challenges = inject(ChallengeContentInfoService);
  private readonly viewState = inject(ContentViewStateService);
  protected readonly client = inject(ChallengeResponsesService).client;
  protected readonly routes = inject(ChallengesRouteService);
  private readonly scroller = viewChild(SlStreamScrollerComponent);
  protected readonly mayCreate = injectMayCreateChallenge();
  /**
   * False while there is no scroller, so the column labels show until the stream turns out to be
   * empty.
   */
  protected readonly isEmpty = computed(() => !!this.scroller()?.isStreamEmpty());

  /** The challenge's context hash. Set by the route. */
  readonly id = input.required<string>();

  protected readonly messages = ChallengesMessages;
  protected readonly streamName = ADMIN_RESPONSES_STREAM;
  protected readonly states: readonly Filter[] = ['', 'APPROVED', 'DENIED', 'PENDING'];
  /**
   * Has an effect only if the challenge requires approval. Otherwise no chips are shown, and
   * `streamFilter` and `open` ignore it.
   */
  protected readonly filter = signal<Filter>(ChallengeApprovalState.PENDING);

  /**
   * Loads again when `id` changes. Reading `value()` of a failed resource throws, which is why the
   * computed values below ask `hasValue()` first.
   */
  protected readonly challenge = resource({
    params: this.id,
    loader: ({ params }) => this.challenges.getContentInfoByContext(params),
  });
  /**
   * While this is empty, the heading falls back to the general `RESPONSES` text.
   */
  protected readonly title = computed(() =>
    this.challenge.hasValue() ? stripHtml(this.challenge.value().title) : '',
  );
  /**
   * Also false while the challenge is loading. The scroller never sees that interim value, as it
   * is rendered only with a loaded challenge.
   */
  protected readonly requiresApproval = computed(
    () => this.challenge.hasValue() && this.challenge.value().requiresApproval,
  );
  /**
   * If approval is required, the chip `DENIED` adds `approved: 'DENIED'`, while the empty text
   * adds no key at all. Without the check of `requiresApproval`, the initial `PENDING` would
   * narrow a list that has no chips to change it.
   */
  protected readonly streamFilter = computed(() => ({
    'templateData.authorPersonView.personHash': '',
    contentType: 'CHALLENGE',
    ownerContextHash: this.id(),
    ...(this.requiresApproval() && this.filter() && { approved: this.filter() }),
  }));

  /** Opens the challenge with this response, and with the same filter as this list. */
  protected open(responseContextHash: string): void {
    // Here the missing restriction is written as `ALL` and not as an empty text. With approval,
    // `DENIED` stays `DENIED` and the empty chip becomes `ALL`. Without approval the result is
    // `ALL`, although `filter` still holds `PENDING`.
    const state = this.requiresApproval() ? this.filter() || 'ALL' : 'ALL';
    // Both values are written before `openContent`, so they are already in place when the
    // challenge starts to open.
    this.viewState.setStateValue(this.id(), 'responseContextHash', responseContextHash);
    this.viewState.setStateValue(this.id(), 'responseStreamState', state);
    void this.viewState.openContent(this.id());
  }
}
