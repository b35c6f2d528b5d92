import { Component, inject } from '@angular/core';
import type { ShortChallengeCardView } from '#generated/content_view';
import { SlClippedHtmlComponent } from '#ui/clipped-html/sl-clipped-html-component.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardBannerComponent } from './sl-card-banner-component.ts';
import { SlPointsBannerComponent } from './sl-points-banner-component.ts';
import { ShortCardBase } from './short-card-base.ts';
import { ShortCardSlotDirective, SlShortCardComponent } from './sl-short-card-component.ts';
import { SlChallengeHeadComponent } from '../challenge/sl-challenge-head-component.ts';

@Component({
  selector: 'sl-challenge-short-card',
  imports: [
    ShortCardSlotDirective,
    SlCardBannerComponent,
    SlChallengeHeadComponent,
    SlClippedHtmlComponent,
    SlPointsBannerComponent,
    SlShortCardComponent,
  ],
  template: `
    <sl-short-card [content]="content()" [context]="context()" [commentRoles]="commentRoles()">
      <sl-short-card-byline />
      <sl-short-card-featured-image>
        @if (content().featuredImage; as image) {
          <sl-card-banner [image]="image" [content]="{}">
            <sl-points-banner class="points" [points]="content().points" />
          </sl-card-banner>
        } @else if (content().points) {
          <sl-points-banner [points]="content().points" />
        }
      </sl-short-card-featured-image>
      <sl-short-card-title />
      <sl-short-card-body>
        <sl-challenge-head
          [content]="content()"
          [context]="context()"
          [pinned]="pinned()"
          [markKeywords]="markKeywords()"
          (responseClick)="openResponse($event)"
        >
          <sl-clipped-html
            #clipped
            class="rich-text"
            markLinks
            [fullHtml]="content().body"
            [markKeywords]="markKeywords()"
            [clippedLength]="280"
          >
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
        </sl-challenge-head>
      </sl-short-card-body>
    </sl-short-card>
  `,
  styles: `
    .points {
      position: absolute;
      inset: 0.75rem auto auto 0.75rem;
    }
    .more {
      font: var(--sl-type-label-sm);
      color: var(--sl-card-link, var(--sl-text-link));
    }
  `,
})
export class SlChallengeShortCardComponent extends ShortCardBase<ShortChallengeCardView> {
  private readonly viewState = inject(ContentViewStateService);
  protected readonly messages = ContentCardsMessages;

  protected openResponse(responseContextHash: string): void {
    const context = this.context();
    if (!context) return;
    this.viewState.setStateValue(context, 'responseContextHash', responseContextHash);
    void this.viewState.openContent(context);
  }
}
