/*
 * Draws the common frame of feed cards from a single `content` view: host bindings turn its
 * colours into classes, and computed signals derive the comment list, the comment count and the
 * right to comment for the template. A card of a special kind passes its view in and projects slot
 * elements for the regions it wants to replace. The slot directive has no logic; it makes those
 * element names known to Angular, so a card that uses them must import it next to the frame. The
 * computed values follow a new `content` object, but not a field changed in place.
 */
import { Component, Directive, booleanAttribute, computed, inject, input } from '@angular/core';
import { mayComment } from '#domain/content/may-comment.ts';
import type { FeedComment } from '#generated/content_view';
import { SlClippedHtmlComponent } from '#ui/clipped-html/sl-clipped-html-component.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlFeedCommentViewComponent } from '#app/community/comments/components/sl-feed-comment-view-component.ts';
import type { CardUpdate } from '#app/community/content/card-updates-service.ts';
import { SorlaCommentingService } from '#app/community/content/sorla-commenting-service.ts';
import { numberize } from '#app/community/content/numberize.ts';
import { ContentLinkDirective } from '#app/community/content/components/content-link-directive.ts';
import { SlLikeComponent } from '#app/community/content/components/sl-like-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import type { CardView } from '../card-view.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardBannerComponent } from './sl-card-banner-component.ts';
import { SlContentBylineComponent } from '../parts/sl-content-byline-component.ts';
import { SlPostedInComponent } from '../parts/sl-posted-in-component.ts';

/** Replaces one region of `sl-short-card`. An empty element hides its region. */
@Directive({
  // eslint-disable-next-line @angular-eslint/directive-selector -- slots are elements
  selector: `sl-short-card-byline, sl-short-card-featured-image, sl-short-card-group-name,
    sl-short-card-title, sl-short-card-body, sl-short-card-action-bar, sl-short-card-comment-list`,
  host: { class: 'short-card-slot' },
})
export class ShortCardSlotDirective {}

/** The frame of the feed's cards. Each of its seven regions has default content from the view. */
@Component({
  selector: 'sl-short-card',
  imports: [
    ContentLinkDirective,
    SafeHtmlDirective,
    SlCardBannerComponent,
    SlClippedHtmlComponent,
    SlContentBylineComponent,
    SlFeedCommentViewComponent,
    SlIconComponent,
    SlLikeComponent,
    SlPostedInComponent,
  ],
  templateUrl: './sl-short-card-component.html',
  styleUrls: ['../parts/card-frame.css', './sl-short-card-component.css'],
  host: {
    '[style.background-color]': 'content().backgroundColor',
    '[class.has-bg-color]': 'content().backgroundColor',
    '[class.light-content]': 'content().lightContent',
    '[class.scheme-light]': 'content().backgroundColor && !content().lightContent',
    '[class.scheme-dark]': 'content().backgroundColor && content().lightContent',
  },
})
export class SlShortCardComponent {
  private readonly groups = inject(GroupsFacade);
  private readonly permissions = inject(PermissionsService);
  private readonly sorlaCommenting = inject(SorlaCommentingService);

  /** The card's view. To change a field, pass a copy: `{ ...content(), title }`. */
  readonly content = input.required<CardView>();
  readonly context = input('');
  /**
   * Thanks to the transform, the bare attribute `pinned` counts as true and the text "false" as
   * false.
   */
  readonly pinned = input(false, { transform: booleanAttribute });
  readonly markKeywords = input('');
  /** The roles that may comment. If the list is empty, that of the group or the Sorla applies. */
  readonly commentRoles = input<readonly string[]>([]);
  /** Turns web addresses in the body into links. */
  readonly markLinks = input(true);
  readonly showFullBody = input(false, { transform: booleanAttribute });
  /** In characters. */
  readonly clippedLength = input(280);

  protected readonly messages = ContentCardsMessages;
  protected readonly commentCount = computed(() => numberize(this.content().totalCommentCount));
  /**
   * The comments come under one of two names, hence the cast. `commentList` wins whenever it is
   * present, even if empty: with `commentList: []` and two entries in `comment`, the card has no
   * comments to show.
   */
  protected readonly comments = computed(() => {
    const { commentList, comment } = this.content() as CardUpdate & { comment?: FeedComment[] };
    return commentList ?? comment ?? [];
  });
  /**
   * Only an explicit `false` in `commentsAllowed` ends the check early; an undefined value goes on
   * to the roles. With neither roles nor a known group, the commenting service decides. In the
   * other cases `sorlaRoles` can stay empty, because the card's own list or the group is there to
   * decide: `['STUDENT']` without a group is judged by that list alone.
   */
  protected readonly mayComment = computed(() => {
    if (this.content().commentsAllowed === false) return false;
    const contentRoles = this.commentRoles();
    const group = this.groups.getGroup(this.content().ownerGroupHash);
    if (!contentRoles.length && !group) return this.sorlaCommenting.mayComment();
    return mayComment(this.permissions.actor, { contentRoles, group, sorlaRoles: [] });
  });
  /**
   * With 2 comments shown of 5 the link appears; with 2 of 2 it doesn't. A missing total counts as
   * 0 and so hides it, and so does an empty list, whatever the total says.
   */
  protected readonly showViewAllComments = computed(() => {
    const shown = this.comments().length;
    return shown > 0 && (this.content().totalCommentCount ?? 0) > shown;
  });
}
