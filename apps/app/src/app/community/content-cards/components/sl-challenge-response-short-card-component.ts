import { Component, computed, inject } from '@angular/core';
import { ChallengeType } from '#domain/challenge/challenge-values.ts';
import type { ChallengeResponseCard } from '#generated/challenge';
import { StripHtmlPipe } from '#ui/html/strip-html-pipe.ts';
import { TextClipperPipe } from '#ui/html/text-clipper-pipe.ts';
import { keepLineBreaks, stripHtml } from '#ui/html/sanitize-html.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlContentBylineComponent } from '../parts/sl-content-byline-component.ts';
import { ShortCardBase } from './short-card-base.ts';
import { ShortCardSlotDirective, SlShortCardComponent } from './sl-short-card-component.ts';
import { ChallengeCardMessages } from '../challenge/challenge-card-messages.ts';
import { SlResponsePictureComponent } from '../challenge/sl-response-picture-component.ts';

/** A response as its author sees it before sending it. */
@Component({
  selector: 'sl-challenge-response-short-card',
  imports: [
    ShortCardSlotDirective,
    SlContentBylineComponent,
    SlResponsePictureComponent,
    SlShortCardComponent,
    StripHtmlPipe,
    TextClipperPipe,
  ],
  template: `
    <sl-short-card [content]="frameContent()" [context]="context()">
      <sl-short-card-byline />
      <sl-short-card-featured-image>
        <sl-response-picture clipped [response]="content()" [smallestText]="14" />
      </sl-short-card-featured-image>
      <sl-short-card-title>
        <sl-content-byline [content]="frameContent()" [context]="context()" [pinned]="pinned()" />
      </sl-short-card-title>
      <sl-short-card-body>
        @if (hasCaption()) {
          <p>
            {{ caption() | slTextClipper: { clipAmount: previewLength() } | slStripHtml }}
            @if (isClipped()) {
              <strong>{{ messages.SEE_MORE }}</strong>
            }
          </p>
        }
      </sl-short-card-body>
    </sl-short-card>
  `,
})
export class SlChallengeResponseShortCardComponent extends ShortCardBase<ChallengeResponseCard> {
  protected readonly messages = ChallengeCardMessages;
  private readonly media = inject(MediaService);
  /** In characters. */
  protected readonly previewLength = computed(() =>
    this.media.breakpoint() === 'xsmall' ? 60 : 105,
  );
  protected readonly hasCaption = computed(() => this.content().type !== ChallengeType.TEXT);
  protected readonly caption = computed(() => keepLineBreaks(this.content().body));
  protected readonly isClipped = computed(
    () => stripHtml(this.caption()).length > this.previewLength(),
  );
  protected readonly frameContent = computed(() => {
    const { authorPersonView, likeCount, commentCount, totalCommentCount } = this.content();
    return { authorPersonView, likeCount, commentCount, totalCommentCount };
  });
}
