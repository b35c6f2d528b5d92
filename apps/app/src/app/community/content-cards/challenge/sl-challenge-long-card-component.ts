/*
 * Shows a challenge together with its responses and tracks which of them is on the screen. A new
 * context hash takes the stored filter and the wanted response from the view state, and the
 * response stack works with the hash and the filter. On wide screens, the index of the stack is
 * also the position in the swipe stack. On narrow ones, the challenge takes position 0 and shifts
 * the responses by one; stackIndex and moveTo() convert between the two.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { Router } from '@angular/router';
import { mayManageChallenge } from '#domain/challenge/challenge-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import type { LongChallengeCardView } from '#generated/content_view';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import {
  SlStreamSwipeStackComponent,
  SlStreamSwipeStackHeadDirective,
} from '#ui/swipe/sl-stream-swipe-stack-component.ts';
import { AuthorRights } from '#app/community/content/author-rights.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { injectResponseStack } from '#app/community/challenge-data/response-stack.ts';
import { UgcLinksContentDirective } from '#app/community/link-previews/components/ugc-links-content-directive.ts';
import { MentionSearchService } from '#app/community/mentions/mention-search-service.ts';
import { MentionClicksDirective } from '#app/community/mentions/components/mention-clicks-directive.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { LongCardBase } from '../components/long-card-base.ts';
import { SlLongCardBaseComponent } from '../components/sl-long-card-base-component.ts';
import { SlCardBannerComponent } from '../components/sl-card-banner-component.ts';
import { SlPointsBannerComponent } from '../components/sl-points-banner-component.ts';
import { SlPostedInComponent } from '../parts/sl-posted-in-component.ts';
import { ChallengeCardMessages } from './challenge-card-messages.ts';
import { SlChallengeHeadComponent } from './sl-challenge-head-component.ts';
import { SlChallengeResponseLongCardComponent } from './sl-challenge-response-long-card-component.ts';

/**
 * The stored filter value that stands for responses of all states.
 */
const ALL = 'ALL';

/** A challenge beside the stack of its responses. On phones, it is the first card of the stack. */
@Component({
  selector: 'sl-challenge-long-card',
  imports: [
    MentionClicksDirective,
    NgTemplateOutlet,
    SlBtnComponent,
    SlCardBannerComponent,
    SlChallengeHeadComponent,
    SlChallengeResponseLongCardComponent,
    SlEmptyStateComponent,
    SlLongCardBaseComponent,
    SlPointsBannerComponent,
    SlPostedInComponent,
    SlSpinnerComponent,
    SlStreamItemDirective,
    SlStreamSwipeStackComponent,
    SlStreamSwipeStackHeadDirective,
    UgcLinksContentDirective,
  ],
  templateUrl: './sl-challenge-long-card-component.html',
  styleUrl: './sl-challenge-long-card-component.css',
  host: { '[class.narrow]': 'isNarrow()', '[class.preview]': '!contextHash()' },
})
export class SlChallengeLongCardComponent extends LongCardBase<LongChallengeCardView> {
  private readonly authors = inject(AuthorRights);
  private readonly mentions = inject(MentionSearchService);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly viewState = inject(ContentViewStateService);

  protected readonly messages = ChallengeCardMessages;
  protected readonly isNarrow = inject(MediaService).isMobileView;
  /**
   * The state of the responses to show. Initially the filter of the list from which the challenge
   * was opened.
   */
  protected readonly approved = linkedSignal({
    source: this.contextHash,
    // Runs again for a new hash and then replaces a filter that was chosen in the meantime. Both
    // 'ALL' and a missing value become an empty text, which means no filter.
    computation: hash => {
      // Untracked, so that only the hash can start the filter over, and not a signal read inside
      // the service.
      const state = untracked(() => this.viewState.consumeStateValue(hash, 'responseStreamState'));
      return state === ALL ? '' : (state ?? '');
    },
  });
  /**
   * Gets the signals themselves, so that it can follow both the hash and the filter.
   */
  protected readonly stack = injectResponseStack({
    challenge: this.contextHash,
    approved: this.approved,
  });
  /**
   * Matters only on narrow screens. A move on a wide screen sets it to false, so the response
   * stays in view if the window becomes narrow.
   */
  private readonly isHeadShown = signal(true);

  /**
   * Considers the actor as well as the rights that come from being the author. Without an author
   * in the view, the check gets an empty hash.
   */
  protected readonly isManager = computed(() =>
    mayManageChallenge(
      this.permissions.actor,
      this.authors.managesAsAuthor({
        typeString: 'challenge',
        authorPersonHash: this.content().authorPersonView?.personHash ?? '',
        ownerGroupHash: this.content().ownerGroupHash,
      }),
    ),
  );
  protected readonly showApproval = computed(
    () => this.content().requiresApproval && this.isManager(),
  );
  /**
   * The position in the swipe stack. For the response with index 2, it is 2 on a wide screen and 3
   * on a narrow one, or 0 while the challenge is shown there.
   */
  protected readonly stackIndex = computed(() => {
    if (!this.isNarrow()) return this.stack.index();
    return this.isHeadShown() ? 0 : this.stack.index() + 1;
  });
  /**
   * Empty while the challenge fills a narrow screen, and when the stack has no entry at its index.
   */
  protected readonly shownResponse = computed(() =>
    this.isNarrow() && this.isHeadShown()
      ? ''
      : (this.stack.entries()[this.stack.index()]?.itemId ?? ''),
  );
  /**
   * Waits for the end of the list and rules out an error, so that neither loading nor a failure
   * looks like a lack of responses.
   */
  protected readonly isEmpty = computed(() => {
    const { entries, frontExhausted, error } = this.stack.list();
    return frontExhausted() && !entries().length && !error();
  });

  constructor() {
    super();
    effect(() => {
      const hash = this.contextHash();
      const wanted = this.viewState.consumeStateValue(hash, 'responseContextHash');
      // Untracked, because signals that are read while seeking must not run this effect again.
      if (wanted) untracked(() => this.seekTo(wanted));
    });
  }

  protected openResponse(hash: string): void {
    // The summary contains responses of all states.
    this.approved.set('');
    // Must follow the reset of the filter, or the stack could seek in a list that lacks the
    // response.
    this.seekTo(hash);
  }

  /**
   * The reverse of stackIndex. On a narrow screen, index 0 gives place -1, which shows the
   * challenge and leaves the stack where it is, while index 3 moves the stack to 2.
   */
  protected moveTo(index: number): void {
    const place = this.isNarrow() ? index - 1 : index;
    this.isHeadShown.set(place < 0);
    if (place >= 0) this.stack.moveTo(place);
  }

  /**
   * If the lookup finds nothing, type is undefined and no navigation takes place.
   */
  protected async openMention(hash: string): Promise<void> {
    const { type } = (await this.mentions.getMentionable(hash)) ?? {};
    if (type === 'group') await this.viewState.openGroup(hash);
    // Ends the case of a group too, so only people whose profiles may be viewed get past this
    // line.
    if (type !== 'person' || !this.permissions.hasPermission(Permission.VIEW_PROFILE)) return;
    // The null closes the overlay in the same navigation that opens the profile.
    const outlets = { primary: ['people', 'profile', hash], [OverlayOutlet.OVERLAY]: null };
    await this.router.navigate(['/', { outlets }]);
  }

  /**
   * Leaves the challenge first; otherwise a narrow screen would keep showing it while the stack
   * moves behind it.
   */
  private seekTo(hash: string): void {
    this.isHeadShown.set(false);
    this.stack.seekTo(hash);
  }
}
