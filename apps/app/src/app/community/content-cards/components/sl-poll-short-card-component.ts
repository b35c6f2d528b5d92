import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { EMOTIVE_ICONS } from '#domain/content/emotive-icons.ts';
import { isPollClosed, pollLayoutName } from '#domain/content/poll-state.ts';
import { Permission } from '#domain/role/permission.ts';
import type { LongPollCardView, ShortPollCardView } from '#generated/content_view';
import { toAssetUrl } from '#ui/asset/asset-url.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlOdometerComponent } from '#ui/odometer/sl-odometer-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardMenuComponent } from '../parts/sl-card-menu-component.ts';
import { SlPointsBannerComponent } from './sl-points-banner-component.ts';
import { SlPostedInComponent } from '../parts/sl-posted-in-component.ts';
import { ShortCardBase } from './short-card-base.ts';
import { PollAnswerStateService } from '../poll/poll-answer-state-service.ts';

/** A poll that can be answered directly. It has no author, likes or comments. */
@Component({
  selector: 'sl-poll-short-card',
  imports: [
    SafeHtmlDirective,
    SlCardMenuComponent,
    SlIconComponent,
    SlOdometerComponent,
    SlPointsBannerComponent,
    SlPostedInComponent,
  ],
  templateUrl: './sl-poll-short-card-component.html',
  styleUrl: './sl-poll-short-card-component.css',
  host: {
    '[class.has-picture]': 'pictureUrl()',
    '[class.sl-results-shown]': 'showsResults()',
    '[class.sl-selection-locked]': 'isLocked()',
    '[class.sl-closed]': 'isClosed()',
    '[class.without-right]': 'lacksRight()',
  },
})
export class SlPollShortCardComponent extends ShortCardBase<ShortPollCardView | LongPollCardView> {
  private readonly answers = inject(PollAnswerStateService);
  private readonly now = injectNow(MINUTE);
  private readonly permissions = inject(PermissionsService);
  private readonly updates = inject(CardUpdatesService);

  /** Adds the number of votes to each percentage. */
  readonly showVotes = input(false, { transform: booleanAttribute });

  protected readonly messages = ContentCardsMessages;
  protected readonly poll = computed(() => this.updates.apply(this.context(), this.content()));
  protected readonly pictureUrl = computed(() => toAssetUrl(this.content().pollBgImage));
  protected readonly layout = computed(() => pollLayoutName(this.content().pollLayout));
  protected readonly answer = computed(() => this.answers.getAnswer(this.context(), this.poll()));
  protected readonly isClosed = computed(() => {
    this.now();
    return isPollClosed(this.poll());
  });
  /** An open poll that the user may only read. The composer's preview is no such poll. */
  protected readonly lacksRight = computed(
    () =>
      !this.isClosed() &&
      !!this.context() &&
      !this.permissions.hasPermission(Permission.CONTENT_POLL_ANSWER),
  );
  protected readonly isLocked = computed(
    () => this.isClosed() || !this.context() || this.lacksRight(),
  );
  protected readonly showsResults = computed(() => {
    const { showResults, hasResponded, totalChoiceCount } = this.poll();
    // If a poll closes while it is on the screen, the counts of its choices were not loaded.
    const hasCounts = !totalChoiceCount || this.choices().some(({ count }) => count);
    const maySee = showResults && (hasResponded >= 0 || this.isClosed());
    return this.showResultsAlways() || (maySee && hasCounts);
  });
  protected readonly choices = computed(() => {
    const { choice, pollResults, totalChoiceCount } = this.poll();
    // After the user has answered, only `pollResults` contains the new counts.
    const counts = pollResults?.pollChoiceCount ?? {};
    return choice.map(one => {
      const count = Object.keys(counts).length ? (counts[one.choiceId] ?? 0) : one.count;
      const share = totalChoiceCount ? Math.round((100 * count) / totalChoiceCount) : 0;
      return { ...one.choice, choiceId: one.choiceId, count, share };
    });
  });

  protected readonly isKnownIcon = (name: string) => EMOTIVE_ICONS.some(known => known === name);

  protected choose(choiceId: number): void {
    if (this.isLocked() || choiceId === this.answer()) return;
    void this.answers.answerPoll(this.context(), choiceId);
  }
}
