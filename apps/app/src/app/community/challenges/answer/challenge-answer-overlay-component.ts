/*
 * Holds the form for answering a challenge and guards the way out of it. The challenge is loaded
 * by its content hash, and the context hash obtained with it selects the draft. The form edits the
 * draft's signal directly, and the preview injects the draft for the same context hash, so it can
 * show what was entered here. The preview opens only while `canPreview` holds, and closing first
 * asks what should become of the draft.
 */
import { Component, computed, inject, input } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { BannerType } from '#domain/banner/banner-type.ts';
import { ChallengeType, MAX_RESPONSE_LENGTH } from '#domain/challenge/challenge-values.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlClippedHtmlComponent } from '#ui/clipped-html/sl-clipped-html-component.ts';
import { injectAskToKeepDraft } from '#ui/dialog/inject-ask-to-keep-draft.ts';
import { isCheckRunning } from '#ui/form/is-check-running.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { SlBodyInputComponent } from '#app/community/body-input/components/sl-body-input-component.ts';
import { limitVisibleText } from '#app/community/body-input/limit-visible-text.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import { SlPersonAvatarComponent } from '#app/session/person-avatar/sl-person-avatar-component.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { ChallengeBannerLibraryStreamComponent } from '../library/challenge-banner-library-stream-component.ts';
import { injectChallenge } from './inject-challenge.ts';
import {
  type ResponseDraft,
  injectResponseDraft,
  isEmptyResponse,
} from './inject-response-draft.ts';

const CLIPPED_LENGTH = 180;

/** The form for answering a challenge. The answer is sent from its preview. */
@Component({
  selector: 'sl-challenge-answer-overlay',
  imports: [
    ChallengeBannerLibraryStreamComponent,
    FormField,
    SafeHtmlDirective,
    SlBodyInputComponent,
    SlBtnComponent,
    SlClippedHtmlComponent,
    SlEmptyStateComponent,
    SlFileInputUploadComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlPersonAvatarComponent,
  ],
  templateUrl: './challenge-answer-overlay-component.html',
  styleUrl: './challenge-answer-overlay-component.css',
  host: { '(keydown.escape)': 'escape($event)' },
})
export default class ChallengeAnswerOverlayComponent {
  private readonly askToKeepDraft = injectAskToKeepDraft();
  private readonly router = inject(Router);
  private readonly routes = inject(ChallengesRouteService);

  /** The challenge's content hash. Set by the route. */
  readonly challengeId = input.required<string>();

  /**
   * This and the next fields exist because a template can read only the members of its class, not
   * imported constants.
   */
  protected readonly messages = ChallengesMessages;
  protected readonly backgrounds = BannerType.CHALLENGE_BG;
  protected readonly clippedLength = CLIPPED_LENGTH;
  protected readonly longestAnswer = MAX_RESPONSE_LENGTH;

  /**
   * Receives the signal and not its value, because the route sets the required input only after
   * the fields have been initialised.
   */
  private readonly loaded = injectChallenge(this.challengeId);
  protected readonly challenge = this.loaded.challenge;
  protected readonly canAnswer = this.loaded.canAnswer;
  /**
   * Depends on `loaded` and must stay below it, as class fields are initialised in order.
   */
  protected readonly draft = injectResponseDraft(this.loaded.contextHash);
  /**
   * False until the challenge has loaded, so a photo isn't demanded before the type is known.
   */
  protected readonly isPhoto = computed(
    () => this.challenge.hasValue() && this.challenge.value().type === ChallengeType.IMAGE,
  );
  /**
   * The model is the draft's own signal and not a copy. Input therefore goes straight into the
   * draft, and a change from `setBackground` reaches the form.
   */
  protected readonly fields = form(this.draft.value, response => {
    required(response.body);
    limitVisibleText(response.body, MAX_RESPONSE_LENGTH);
    // The condition is a function so that it follows `isPhoto`. A plain value would be fixed now,
    // before the challenge can have loaded.
    required(response.asset, { when: () => this.isPhoto() });
  });
  /**
   * The `required` rule is satisfied by markup without visible text. A body such as `<p> </p>` is
   * valid there, but nothing remains after removing tags and spaces, so it can't be previewed.
   */
  protected readonly canPreview = computed(
    () => this.canAnswer() && this.fields().valid() && !!stripHtml(this.draft.value().body).trim(),
  );

  /**
   * Creates a new object, because a signal compares references and wouldn't notice a property
   * changed in place.
   */
  protected setBackground(background: ResponseDraft['background']): void {
    this.draft.value.update(draft => ({ ...draft, background }));
  }

  protected async preview(): Promise<void> {
    // Checked here as well, so that an unfinished answer is kept out of the preview whatever calls
    // this method.
    if (this.canPreview()) await this.routes.openAnswerPreview(this.challengeId());
  }

  /** Escape must ask about the answer, while the overlay would close at once. */
  protected escape(event: Event): void {
    event.stopPropagation();
    void this.close();
  }

  protected async close(): Promise<void> {
    // A running upload is passed separately, since the draft may still be empty while the file is
    // on its way.
    const answer = await this.askToKeepDraft({
      isChanged: !isEmptyResponse(this.draft.value()),
      isUploading: isCheckRunning(this.fields),
    });
    // Without an answer the person stays, with both the draft and the overlay untouched.
    if (!answer) return;
    // Awaited, so that the draft is gone before the overlay closes. If clearing fails, the overlay
    // stays open. Answers other than `discard` keep the draft.
    if (answer === 'discard') await this.draft.clear();
    await closeOverlayOutlet(this.router);
  }
}
