import { Component, booleanAttribute, computed, effect, inject, input } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import type { FeedComment } from '#generated/content_view';
import { SlClippedHtmlComponent } from '#ui/clipped-html/sl-clipped-html-component.ts';
import { catchTyping } from '#ui/focus/catch-typing.ts';
import { SlPersonMinimalComponent } from '#ui/person/sl-person-minimal-component.ts';
import { RelativeTimePipe } from '#ui/time/relative-time-pipe.ts';
import {
  COMMENTS_FRAGMENT,
  ContentViewStateService,
} from '#app/community/content/content-view-state-service.ts';
import { LikeService } from '#app/community/content/like-service.ts';
import { SlLikeComponent } from '#app/community/content/components/sl-like-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { CommentsMessages } from '../comments-messages.ts';

/** A comment below a card in the feed. */
@Component({
  selector: 'sl-feed-comment-view',
  imports: [RelativeTimePipe, SlClippedHtmlComponent, SlLikeComponent, SlPersonMinimalComponent],
  template: `
    <sl-clipped-html #clipped markLinks [fullHtml]="comment().body" [clippedLength]="140">
      @if (comment().personView; as author) {
        <sl-person-minimal sl-clipped-html-head [person]="author" />
      }
      @if (!clipped.isFullHtmlShowing()) {
        <button
          type="button"
          class="more press-area"
          sl-clipped-html-tail
          (click)="clipped.showFullHtml()"
        >
          {{ messages.MORE }}
        </button>
      }
    </sl-clipped-html>
    <div class="actions">
      <time>{{ comment().timestamp | relativeTime }}</time>
      <sl-like
        showtext
        hideicon
        hidecount
        [context]="comment().commentContextHash"
        [count]="comment().likeCount"
        [liked]="comment().hasLiked"
      />
      @if (canReply()) {
        <button type="button" class="press-area" (click)="reply($event)">
          {{ messages.REPLY }}
        </button>
      }
    </div>
  `,
  styleUrl: './comment-actions.css',
  styles: `
    :host {
      display: block;
      font: var(--sl-type-body-sm);
    }
    :host-context(sl-short-card) {
      margin-bottom: -0.5rem;
    }
    sl-person-minimal {
      display: inline-flex;
      align-items: center;
    }
    .more {
      font: var(--sl-type-label-sm);
      color: var(--sl-card-link, var(--sl-text-link));
    }
  `,
  host: { role: 'listitem', '[class.light-content]': 'lightContent()' },
})
export class SlFeedCommentViewComponent {
  private readonly permissions = inject(PermissionsService);
  private readonly viewState = inject(ContentViewStateService);

  readonly comment = input.required<FeedComment>();
  readonly contentContext = input('');
  readonly disableActions = input(false, { transform: booleanAttribute });
  readonly lightContent = input(false, { transform: booleanAttribute });

  protected readonly messages = CommentsMessages;
  protected readonly canReply = computed(
    () =>
      !this.disableActions() && this.permissions.hasPermission(Permission.CONTENT_COMMENT_CREATE),
  );

  constructor() {
    const likes = inject(LikeService);
    effect(() => likes.rememberFeed(this.comment()));
  }

  protected reply(event: Event): void {
    event.stopPropagation();
    const content = this.contentContext();
    const { commentContextHash, personView } = this.comment();
    this.viewState.wants(content, 'commentReplyInputFocus');
    this.viewState.wants(commentContextHash, 'commentInputFocus');
    const replyTarget = { commentContextHash, authorPersonView: personView };
    this.viewState.setStateValue(content, 'replyTarget', replyTarget);
    const opening = this.viewState.openContent(content, COMMENTS_FRAGMENT);
    void catchTyping(commentContextHash, opening);
  }
}
