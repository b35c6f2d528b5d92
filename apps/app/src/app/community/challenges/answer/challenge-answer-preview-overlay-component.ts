/*
 * Shows the drafted answer as a card and sends it. An effect waits for the challenge and the
 * draft, then closes the overlay if the challenge is already answered, or returns to the form if
 * the draft is empty. `save` prevents a second start and runs `send`, which builds the request,
 * tells a lost reply from a real failure and hands on the moderation result. `isSent` is set on
 * both successful ways out, so that the effect, `save` and `mayLeave` treat the answer as done.
 */
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { ChallengePrivacy } from '#domain/challenge/challenge-values.ts';
import { toIModerationResult } from '#domain/moderation/moderation-result.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { ChallengeResponsesService } from '#app/community/challenge-data/challenge-responses-service.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { SlChallengeResponseShortCardComponent } from '#app/community/content-cards/components/sl-challenge-response-short-card-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { DraftStore } from '#app/core/storage/draft-store.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { ResponseCardService } from './response-card-service.ts';
import { injectChallenge } from './inject-challenge.ts';
import { injectResponseDraft, isEmptyResponse, responseDraftKey } from './inject-response-draft.ts';

/** Shows the answer as others will see it, with the button that sends it. */
@Component({
  selector: 'sl-challenge-answer-response-overlay',
  imports: [
    SlBtnComponent,
    SlChallengeResponseShortCardComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary
      size="medium"
      [isChanged]="false"
      [overlayTitle]="messages.PREVIEW"
      [backText]="messages.BACK"
      (back)="back()"
    >
      <sl-load-status [source]="challenge" [failed]="messages.LOAD_FAILED" />
      @if (isReady()) {
        <sl-challenge-response-short-card [content]="card()" />
      }
      <ng-template #overlayFooter>
        <sl-btn
          icon="save-o"
          [disabled]="!isReady()"
          [loading]="calls.isRunning()"
          (pressed)="save()"
          >{{ messages.SAVE }}</sl-btn
        >
      </ng-template>
    </sl-overlay-primary>
  `,
})
export default class ChallengeAnswerPreviewOverlayComponent {
  private readonly cards = inject(ResponseCardService);
  private readonly drafts = inject(DraftStore);
  private readonly events = inject(ContentEvents);
  private readonly reports = inject(ContentReportService);
  private readonly responses = inject(ChallengeResponsesService);
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly routes = inject(ChallengesRouteService);

  /** The challenge's content hash. Set by the route. */
  readonly challengeId = input.required<string>();

  protected readonly messages = ChallengesMessages;
  protected readonly calls = injectCallRunner();
  private readonly loaded = injectChallenge(this.challengeId);
  protected readonly challenge = this.loaded.challenge;
  private readonly draft = injectResponseDraft(this.loaded.contextHash);
  /**
   * A draft that hasn't loaded may look empty without being so, hence the separate check of
   * `isLoaded`.
   */
  protected readonly isReady = computed(
    () =>
      this.challenge.hasValue() && this.draft.isLoaded() && !isEmptyResponse(this.draft.value()),
  );
  /**
   * The template reads this only while `isReady` holds, which justifies the `!`. Without a loaded
   * challenge, taking the value apart would throw.
   */
  protected readonly card = computed(() => {
    const { type, color } = this.challenge.value()!;
    return this.cards.toCard(this.draft.value(), { type, color });
  });

  /**
   * A plain field, so setting it doesn't run the effect. The effect sees it on its next run, for
   * example after the draft has been cleared.
   */
  private isSent = false;

  constructor() {
    effect(() => {
      if (!this.challenge.hasValue() || !this.draft.isLoaded() || this.isSent) return;
      // An answered challenge is checked first, because its draft may be empty too and it must
      // close instead of returning to the form. `untracked` keeps signals read by the called
      // methods from becoming dependencies of the effect.
      if (this.challenge.value().hasResponded) untracked(() => void this.closeAnswered());
      // Without an answer, for example after following a link, return to the form.
      else if (!this.isReady()) untracked(() => this.back());
    });
  }

  /** Called by the route. */
  mayLeave(): boolean {
    // Blocks leaving while the answer is being saved. `send` closes the overlay while its own call
    // is still running, so without `isSent` it would block itself.
    return this.isSent || !this.calls.isRunning();
  }

  protected back(): void {
    // Replaces the history entry, so that the browser's back button doesn't lead from the form to
    // the preview again.
    void this.routes.openAnswer(this.challengeId(), { replaceUrl: true });
  }

  protected async save(): Promise<void> {
    // `isRunning` covers the time of the call and `isSent` the time after it, while the overlay
    // may still be visible.
    if (this.calls.isRunning() || this.isSent) return;
    const { ANSWER_FAILED, CHALLENGE_OVER } = ChallengesMessages;
    await this.calls.run(() => this.root.addLoadingPromise(this.send()), {
      failed: unlessTooLate(ANSWER_FAILED, CHALLENGE_OVER),
    });
  }

  private async send(): Promise<void> {
    // Taken before the first await, so the steps after the reply don't depend on what the draft
    // holds by then.
    const { ownerContextHash, body, asset, background } = this.draft.value();
    // Spreading a falsy value adds no field, so missing parts stay out of the request. Both
    // backgrounds use the same key and the later one wins: with a color and a `bannerHash`, the
    // banner is sent.
    const answer = this.responses.client.new({
      ownerContextHash,
      body,
      assetPath: asset,
      privacy: ChallengePrivacy.PUBLIC,
      ...(this.challenge.hasValue() && { type: this.challenge.value().type }),
      ...(background?.color && {
        background: { case: 'backgroundColor', value: background.color },
      }),
      ...(background &&
        'bannerHash' in background && {
          background: { case: 'backgroundBannerHash', value: background.bannerHash },
        }),
    });
    // The answer may have been stored although the request failed. If the challenge now counts as
    // answered, the handler returns nothing and `result` is undefined. If not, or if this question
    // fails too, the first error is thrown again, so that the message concerns the sending.
    const result = await answer.catch(async (error: unknown) => {
      const hasResponded = await this.loaded.readHasResponded().catch(() => false);
      if (!hasResponded) throw error;
    });
    if (!result) return this.closeAnswered();
    // Set before the draft can be cleared or the overlay closed, as the effect would otherwise
    // return to the form and `mayLeave` would refuse.
    this.isSent = true;
    const { moderationResult, contentContextHash } = result;
    const challengeId = this.challengeId();
    // The content hash is the challenge's, while the context hash is that of the new answer. The
    // draft isn't cleared here: `handleVerdict` receives the means to clear it or to open the form
    // again.
    const hasPassed = this.reports.handleVerdict(
      moderationResult && toIModerationResult(moderationResult),
      {
        contentHash: challengeId,
        contextHash: contentContextHash,
        hasImage: !!asset,
        draft: {
          // Uses the key and not `draft`, because the author may decide after this component has
          // closed.
          clear: () => this.drafts.clear(responseDraftKey(ownerContextHash)),
          open: () => this.routes.openAnswer(challengeId),
        },
        // An override may come after the update at the end of this method, so the feeds need
        // another one.
        onOverride: () => this.events.emitContentFeedsUpdate(),
      },
    );
    // Success is announced only if `handleVerdict` lets the answer pass, but the feeds are updated
    // in either case.
    if (hasPassed) this.events.emitPostCreateSuccess({ typeString: 'challenge-response' });
    this.events.emitContentFeedsUpdate();
    await closeOverlayOutlet(this.router);
  }

  /** The page may have been reloaded while the answer was being saved. */
  private async closeAnswered(): Promise<void> {
    // Must precede the clearing: an empty draft makes `isReady` false, and the effect would go
    // back to the form.
    this.isSent = true;
    await this.draft.clear();
    this.events.emitContentFeedsUpdate();
    await closeOverlayOutlet(this.router);
  }
}
