/*
 * Finds the card for a feed item and gathers the data for it. The shared base class looks up the
 * item's kind in the registry, and the subclass's `form` picks which of that kind's loaders goes
 * to `injectCard`. `inputs` passes the item's view through `CardUpdatesService` before it reaches
 * the card. The short variant reserves height while the card loads, and the mini variant marks
 * content that lies in the future.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, Directive, booleanAttribute, computed, inject, input } from '@angular/core';
import type { ContentFeedItemView } from '#generated/content_feed';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { CONTENT_KINDS, kindOfView } from '#app/community/content/content-kind.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import type { CardView } from '../card-view.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { injectCard } from '../inject-card.ts';

/** Renders the card that the registry of kinds contains for a feed item, if there is one. */
@Directive()
abstract class AnyCardBase {
  private readonly kinds = inject(CONTENT_KINDS);
  private readonly updates = inject(CardUpdatesService);

  readonly content = input<ContentFeedItemView>();
  /** Defaults to the item's own context hash. */
  readonly context = input('');
  readonly pinned = input(false, { transform: booleanAttribute });
  readonly markKeywords = input('');
  readonly showPollResults = input(false, { transform: booleanAttribute });

  /**
   * Subclass fields are assigned after the initializers of this class, so the key has to be read
   * lazily, as the `computed` below does. Read directly in an initializer here, it would be
   * undefined.
   */
  protected abstract readonly form: 'loadShortCard' | 'loadMiniCard';
  protected readonly messages = ContentCardsMessages;
  protected readonly card = injectCard(
    computed(() => kindOfView(this.kinds(), this.content()?.view)?.[this.form]),
  );
  /**
   * Without an item, `content` is undefined and `context` is an empty string. To disable the
   * actions, the view is copied, so the object that `apply` returned stays unchanged.
   */
  protected readonly inputs = computed(() => {
    const { contentContextHash, view, allowedCommentingRoleTypes = [] } = this.content() ?? {};
    const context = this.context() || (contentContextHash?.value ?? '');
    const card = view?.value && this.updates.apply(context, view.value);
    return {
      content: card && this.content()?.disableActions ? { ...card, disableActions: true } : card,
      context,
      pinned: this.pinned(),
      markKeywords: this.markKeywords(),
      commentRoles: allowedCommentingRoleTypes,
      showResultsAlways: this.showPollResults(),
    };
  });
}

@Component({
  selector: 'sl-any-short-card',
  imports: [NgComponentOutlet, SlLoadStatusComponent],
  templateUrl: './any-card.html',
  styles: `
    :host {
      display: block;
    }
    /*
     * Reserves a height while the card's code loads. Otherwise the list would load one page after
     * the other to fill the screen.
     */
    :host(.loading) {
      min-height: 12rem;
    }
  `,
  host: { '[class.loading]': 'card.loading.isLoading()' },
})
export class SlAnyShortCardComponent extends AnyCardBase {
  protected readonly form = 'loadShortCard';
}

@Component({
  selector: 'sl-any-mini-card',
  imports: [NgComponentOutlet, SlLoadStatusComponent],
  templateUrl: './any-card.html',
  styles: `
    :host {
      display: block;
    }
    :host([is-future-content='true']) {
      --sl-mini-card-opacity: 0.5;
    }
  `,
  host: { '[attr.is-future-content]': 'isFutureContent()' },
})
export class SlAnyMiniCardComponent extends AnyCardBase {
  private readonly now = injectNow(MINUTE);
  protected readonly form = 'loadMiniCard';

  /** For an event, its start counts. */
  protected readonly isFutureContent = computed(() => {
    // `Date.now()` is not a signal. Reading the clock signal makes this run again as time passes,
    // so the mark goes away once the start is reached.
    this.now();
    const { view } = this.content() ?? {};
    const { startTimestamp, timestamp }: CardView = view?.value ?? {};
    // With neither timestamp, `Number(undefined)` is NaN and the comparison is false, so an item
    // without a view doesn't count as future. Birthday cards are excluded whatever their time.
    return view?.case !== 'shortBirthdayCard' && Number(startTimestamp ?? timestamp) > Date.now();
  });
}
