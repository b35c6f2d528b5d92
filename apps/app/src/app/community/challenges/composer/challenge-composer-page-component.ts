/*
 * Walks a person through composing or editing a challenge. The page provides one draft and one
 * publisher to its subtree, so the step components share them for as long as the page lives. The
 * draft's step chooses what is shown; moving on means navigating, and `step` may overrule the one
 * asked for. Leaving by the close button goes through `close()`, which consults the publisher,
 * asks about the draft and only then returns to the earlier page.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { ChallengeType } from '#domain/challenge/challenge-values.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectAskToKeepDraft } from '#ui/dialog/inject-ask-to-keep-draft.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { ChallengeDetailsStepComponent } from './challenge-details-step-component.ts';
import { ChallengeComposerDraft, PUBLISH_STEP } from './challenge-draft.ts';
import { ChallengePublishStepComponent } from './challenge-publish-step-component.ts';
import { ChallengePublisher } from './challenge-publisher-service.ts';
import { ChallengeTypeStepComponent } from './challenge-type-step-component.ts';

const TYPE = 'type';

/**
 * The composer for a challenge, with three steps: its type, its details and the publish settings.
 */
@Component({
  selector: 'sl-challenge-composer-page',
  imports: [
    ChallengeDetailsStepComponent,
    ChallengePublishStepComponent,
    ChallengeTypeStepComponent,
    SlBtnComponent,
    SlLoadStatusComponent,
  ],
  providers: [ChallengeComposerDraft, ChallengePublisher],
  template: `
    <header>
      <h1 class="header-lg">{{ heading() }}</h1>
      <sl-btn variant="icon-secondary" icon="close" (pressed)="close()">{{
        messages.CLOSE
      }}</sl-btn>
    </header>
    <sl-load-status [source]="draft.saved" [failed]="messages.LOAD_FAILED" />
    @if (step() === 'type') {
      <sl-challenge-type-step
        [inert]="publisher.isPublishing()"
        (typeChosen)="goTo($event)"
        (back)="close()"
      />
    } @else if (draft.isLoaded()) {
      @if (step() === 'publish') {
        <sl-challenge-publish-step (back)="goTo(draft.detailsStep())" />
      } @else {
        <sl-challenge-details-step
          [inert]="publisher.isPublishing()"
          (next)="goTo(PUBLISH_STEP)"
          (back)="back()"
        />
      }
    } @else {
      <sl-load-status [source]="draft.cleanUp" [failed]="messages.LOAD_FAILED" />
    }
  `,
  styles: `
    :host {
      display: block;
      max-width: 68rem;
      margin-inline: auto;
      padding: 1.25rem 1.75rem 0;
    }
    header {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 1rem;
      margin-bottom: 1.25rem;
      padding-bottom: 0.75rem;
      border-bottom: 1px solid var(--sl-border);
    }
    @media (width < 960px) {
      :host {
        padding: 1rem 1rem 0;
      }
    }
  `,
})
export default class ChallengeComposerPageComponent {
  private readonly askToKeepDraft = injectAskToKeepDraft();
  /**
   * Undefined unless the details step is on screen.
   */
  private readonly details = viewChild(ChallengeDetailsStepComponent);
  private readonly router = inject(Router);
  private readonly routes = inject(ChallengesRouteService);
  protected readonly draft = inject(ChallengeComposerDraft);
  protected readonly publisher = inject(ChallengePublisher);

  protected readonly messages = ChallengesMessages;
  protected readonly PUBLISH_STEP = PUBLISH_STEP;
  /** The publish step needs a complete draft, even if it is opened through a link. */
  protected readonly step = computed(() => {
    const step = this.draft.step();
    // While the draft is loading its validity is unknown, so `publish` is kept and the template
    // shows the load status. Once loaded, an incomplete draft falls back to the details step.
    const isReady = step !== PUBLISH_STEP || !this.draft.isLoaded() || this.draft.isValid();
    return isReady ? step : this.draft.detailsStep();
  });
  protected readonly heading = computed(() => {
    if (this.step() === TYPE) return ChallengesMessages.CHOOSE_TYPE;
    return this.draft.value().type === ChallengeType.IMAGE
      ? ChallengesMessages.PHOTO_CHALLENGE
      : ChallengesMessages.WRITTEN_CHALLENGE;
  });

  constructor() {
    // Noted on entry, so that `returnFromChallenges()` has a page to go back to.
    this.routes.rememberPreviousPage();
  }

  /** Called by the route. */
  mayLeave(): boolean {
    return this.publisher.mayLeave();
  }

  protected goTo(step: string): void {
    void this.router.navigate(this.draft.linkTo(step));
  }

  protected back(): void {
    // An existing challenge already has its type, so Back on its details leaves the composer
    // instead of opening the type step.
    if (this.draft.contentHash()) void this.close();
    else this.goTo(TYPE);
  }

  protected async close(): Promise<void> {
    // Comes before the dialog, so nobody is asked about a draft while the publisher forbids
    // leaving.
    if (!this.mayLeave()) return;
    // On the type step nothing counts as changed, even if a draft is stored. Without the details
    // step, `isUploading` is false.
    const answer = await this.askToKeepDraft({
      isChanged: this.draft.step() !== TYPE && this.draft.exists(),
      isUploading: !!this.details()?.isUploading(),
    });
    // No answer keeps the page open and the draft untouched.
    if (!answer) return;
    // The changes of a blocked edit are saved, and would come back in a later one.
    const isSaved = this.draft.isLoaded() && !this.draft.exists();
    // Waits for the clearing to finish, since the draft belongs to this page's providers and is
    // destroyed with it. Any other answer, with a draft that exists, leaves it stored for next
    // time.
    if (answer === 'discard' || isSaved) await this.draft.clear();
    this.routes.returnFromChallenges();
  }
}
