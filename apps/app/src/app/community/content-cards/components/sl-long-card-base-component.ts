import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import type { CommentView } from '#generated/comment';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlCommentListViewComponent } from '#app/community/comments/components/sl-comment-list-view-component.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { CommentHandlerService } from '#app/community/content/comment-handler-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { LikeService } from '#app/community/content/like-service.ts';
import { numberize } from '#app/community/content/numberize.ts';
import { SlLikeComponent } from '#app/community/content/components/sl-like-component.ts';
import type { CardView } from '../card-view.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import type { LongCardBase } from './long-card-base.ts';

/**
 * The frame of a long card, with the card's own content, the bar for likes and comments, and the
 * thread.
 */
@Component({
  selector: 'sl-long-card-base',
  imports: [SlCommentListViewComponent, SlIconComponent, SlLikeComponent],
  templateUrl: './sl-long-card-base-component.html',
  styleUrls: ['../parts/card-frame.css', './sl-long-card-base-component.css'],
  host: {
    '[style.--sl-card-background]': 'view().backgroundColor || null',
    '[class.has-bg-color]': 'view().backgroundColor',
    '[class.light-content]': 'view().lightContent',
    '[class.scheme-light]': 'view().backgroundColor && !view().lightContent',
    '[class.scheme-dark]': 'view().backgroundColor && view().lightContent',
  },
})
export class SlLongCardBaseComponent {
  private readonly commentHandler = inject(CommentHandlerService);
  private readonly events = inject(ContentEvents);
  private readonly likes = inject(LikeService);
  private readonly updates = inject(CardUpdatesService);
  private readonly viewState = inject(ContentViewStateService);

  /** The long card that uses the frame: `[component]="this"`. */
  readonly component = input.required<
    Pick<LongCardBase<object>, 'contextHash' | 'actionsDisabled'> & { content(): object }
  >();
  readonly hideActions = input(false, { transform: booleanAttribute });

  protected readonly messages = ContentCardsMessages;
  protected readonly contextHash = computed(() => this.component().contextHash());
  protected readonly view = computed<CardView>(() =>
    this.updates.apply(this.contextHash(), this.component().content()),
  );
  protected readonly commentCount = computed(() => numberize(this.view().totalCommentCount));
  protected readonly comments = computed(
    () => (this.component().content() as { comment?: CommentView[] }).comment ?? [],
  );
  protected readonly canComment = computed(() => {
    const { allowedCommentingRoleTypes, commentsAllowed, ownerGroupHash } = this.view();
    if (commentsAllowed === false) return false;
    return this.commentHandler.canCurrentUserComment(allowedCommentingRoleTypes, ownerGroupHash);
  });
  protected readonly hasLikes = computed(() => {
    const { likeCount = 0, hasLiked } = this.view();
    return (
      !!this.contextHash() && this.likes.likeCount(this.contextHash(), likeCount, hasLiked) > 0
    );
  });

  protected startComment(): void {
    this.viewState.wants(this.contextHash(), 'commentInputFocus');
  }

  protected viewLikes(): void {
    const { ownerContextHash } = this.view();
    this.events.emitSeePeopleLikes({ contentContextHash: this.contextHash(), ownerContextHash });
  }
}
