/*
 * Heads a challenge card with its title, its due date and the button for answering, and offers the
 * challenge's color to the styles as a CSS variable. The derived values come from
 * injectChallengeFacts(), while the surrounding card supplies the hashes.
 */
import { Component, booleanAttribute, inject, input, output } from '@angular/core';
import { getImageUrl } from '#ui/asset/image-url.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { keepLineBreaks, stripHtml } from '#ui/html/sanitize-html.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { ChallengesRouteService } from '#app/community/challenge-data/challenges-route-service.ts';
import { SlCardMenuComponent } from '../parts/sl-card-menu-component.ts';
import { ChallengeCardMessages } from './challenge-card-messages.ts';
import { type ChallengeView, injectChallengeFacts } from './challenge-facts.ts';

/**
 * The title and due date of a challenge, and the button for answering it. Projected content is its
 * text.
 */
@Component({
  selector: 'sl-challenge-head',
  imports: [
    SafeHtmlDirective,
    SlBtnComponent,
    SlCardMenuComponent,
    SlIconComponent,
    SlTagComponent,
  ],
  templateUrl: './sl-challenge-head-component.html',
  styleUrl: './sl-challenge-head-component.css',
  host: { '[style.--challenge-color]': 'facts.color()' },
})
export class SlChallengeHeadComponent {
  private readonly routes = inject(ChallengesRouteService);

  readonly content = input.required<ChallengeView>();
  /** Empty in a preview, which has no links. */
  readonly context = input('');
  /**
   * Optional, as answer() falls back to the hash in the content.
   */
  readonly contentHash = input('');
  readonly pinned = input(false, { transform: booleanAttribute });
  readonly markKeywords = input('');
  /** The context hash of the response on the screen. */
  readonly shownResponse = input('');
  readonly responseClick = output<string>();

  protected readonly messages = ChallengeCardMessages;
  /**
   * Passes the signal and not its value, because a required input can't be read while the fields
   * are initialized.
   */
  protected readonly facts = injectChallengeFacts(this.content);
  protected readonly toText = (html: string) => stripHtml(keepLineBreaks(html));

  /**
   * Takes its parameter type from getImageUrl(), so the two can't drift apart.
   */
  protected readonly thumbnailOf = (image: Parameters<typeof getImageUrl>[0]) =>
    getImageUrl(image, ['preview', 'cardbanner']);

  /**
   * The contentHash input wins over the hash in the content. Nothing here waits for the navigation
   * to finish.
   */
  protected answer(): void {
    void this.routes.openAnswer(this.contentHash() || this.content().contentHash);
  }
}
