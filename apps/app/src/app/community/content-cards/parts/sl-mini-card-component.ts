/*
 * Prepares the picture, title and time that the template of a mini card shows. They are computed
 * from the view in `content`, with `icon` and `text` as substitutes for a missing picture or
 * title. The title is HTML and the substitute is plain text, so each has its own way of being
 * shortened to the same limit. The time also depends on a clock signal and so stays current while
 * the card is open.
 */
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { cutText } from '#domain/text/cut-text.ts';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { safeHtmlTruncate } from '#ui/html/sanitize-html.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { relativeTime } from '#ui/time/relative-time.ts';
import { SorlaCommentingService } from '#app/community/content/sorla-commenting-service.ts';
import { ContentLinkDirective } from '#app/community/content/components/content-link-directive.ts';
import { SlLikeComponent } from '#app/community/content/components/sl-like-component.ts';
import type { CardView } from '../card-view.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardMenuComponent } from './sl-card-menu-component.ts';

/**
 * The longest title or text that stays whole. A text of 80 characters is kept, and one of 81 is
 * cut and gets the dots.
 */
const TITLE_LENGTH = 80;

/** The frame of all mini cards. Projected content replaces the line with the time. */
@Component({
  selector: 'sl-mini-card',
  imports: [
    ContentLinkDirective,
    SafeHtmlDirective,
    SlCardMenuComponent,
    SlIconComponent,
    SlLikeComponent,
  ],
  templateUrl: './sl-mini-card-component.html',
  styleUrls: ['./card-frame.css', './sl-mini-card-component.css'],
})
export class SlMiniCardComponent {
  private readonly now = injectNow(MINUTE);
  /** The view doesn't contain the rules of the content itself. */
  protected readonly mayComment = inject(SorlaCommentingService).mayComment;

  readonly content = input.required<CardView>();
  readonly context = input('');
  /** Shown if there is no picture. */
  readonly icon = input('');
  /** Plain text that is shown if the view has no title. */
  readonly text = input('');
  /** By default, a long title is cut. */
  readonly wholeTitle = input(false, { transform: booleanAttribute });
  readonly showActions = input(false, { transform: booleanAttribute });

  protected readonly messages = ContentCardsMessages;
  protected readonly imageUrl = computed(() =>
    getImageUrl(this.content().featuredImage, ['preview', 'cardbanner']),
  );
  /**
   * Cut with an HTML-aware function, because cutting the string itself could split a tag or leave
   * one open.
   */
  protected readonly titleHtml = computed(() => {
    const { title = '' } = this.content();
    return this.wholeTitle() ? title : safeHtmlTruncate(title, TITLE_LENGTH, '...');
  });
  protected readonly titleText = computed(() => {
    const text = this.text();
    return text.length > TITLE_LENGTH ? `${cutText(text, TITLE_LENGTH)}...` : text;
  });
  /**
   * Undefined if the timestamp is missing or 0, so that no date from 1970 appears. For a time
   * still to come, `isScheduled` is true and the text has no suffix: "2 hours" instead of "2 hours
   * ago".
   */
  protected readonly time = computed(() => {
    // Read only for the dependency. Without it, the text would stay as first computed until the
    // content changes.
    this.now();
    const time = Number(this.content().timestamp ?? 0);
    const isScheduled = time >= Date.now();
    return time
      ? { isScheduled, text: relativeTime(time, { addSuffix: !isScheduled }) }
      : undefined;
  });
}
