import { Component, input } from '@angular/core';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { UgcLinksContentDirective } from '#app/community/link-previews/components/ugc-links-content-directive.ts';
import type { CardView } from '../card-view.ts';
import { SlContentBylineComponent } from '../parts/sl-content-byline-component.ts';
import { SlPostedInComponent } from '../parts/sl-posted-in-component.ts';

/**
 * The text of a long card: its group, title, author and body. Projected content stands above the
 * body.
 */
@Component({
  selector: 'sl-long-card-text',
  imports: [
    SafeHtmlDirective,
    SlContentBylineComponent,
    SlPostedInComponent,
    UgcLinksContentDirective,
  ],
  template: `
    <header>
      <sl-posted-in [groupHash]="content().ownerGroupHash" />
      @if (content().title; as title) {
        <!-- eslint-disable-next-line @angular-eslint/template/elements-content -- the directive fills it -->
        <h2 class="header-lg" [slSafeHtml]="title"></h2>
      }
    </header>
    <sl-content-byline
      [content]="content()"
      [context]="contextHash()"
      [contentHash]="contentHash()"
    />
    <ng-content />
    @if (body()) {
      <div class="rich-text" [ugcLinksContent]="body()"></div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.875rem;
    }
    header:not(:has(> :not([hidden]))) {
      display: none;
    }
    .rich-text {
      font: var(--sl-type-body-md);
    }
  `,
})
export class SlLongCardTextComponent {
  readonly content = input.required<CardView>();
  /** HTML. */
  readonly body = input('');
  readonly contextHash = input('');
  readonly contentHash = input('');
}
