/*
 * Draws a program's card from one input that fits two kinds of lists. Its pictures, the inactive
 * tag and the count of Sorlas each appear only when the data has them. The description is
 * shortened unless the parent asks for the full text, and either way it is rendered through the
 * HTML directive.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';
import type {
  StreamProgramContextInfo_StreamItem,
  StreamProgramInfo_StreamItem,
} from '#generated/program';
import { AssetUrlPipe } from '#ui/asset/asset-url-pipe.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { safeHtmlTruncate } from '#ui/html/sanitize-html.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { ProgramsMessages } from './programs-messages.ts';

const CLIP_LENGTH = 112;

/**
 * The last two fields are missing for programs in use by a Sorla. The template therefore compares
 * active with false, since a plain negation would mark those cards as inactive. A count that is
 * missing or 0 shows no line.
 */
type Content = Pick<
  StreamProgramContextInfo_StreamItem,
  'title' | 'description' | 'logo' | 'banner'
> &
  Partial<Pick<StreamProgramInfo_StreamItem, 'active' | 'sorlaCount'>>;

/** The card of a program in a list. */
@Component({
  selector: 'sl-program-item',
  imports: [AssetUrlPipe, SafeHtmlDirective, SlTagComponent],
  template: `
    @let program = content();
    <div class="pictures">
      @if (program.banner | slAssetUrl; as url) {
        <img alt="" class="banner" [src]="url" />
      }
      @if (program.logo | slAssetUrl; as url) {
        <img alt="" class="logo" [src]="url" />
      }
    </div>
    <div class="text">
      <h3 class="header-xs">
        {{ program.title }}
        @if (program.active === false) {
          <sl-tag color="grey">{{ messages.INACTIVE }}</sl-tag>
        }
      </h3>
      <div class="body" [slSafeHtml]="bodyHtml()"></div>
      @if (program.sorlaCount) {
        <p class="count">
          {{ messages.IN }} <b>{{ messages.SORLAS(program.sorlaCount) }}</b>
        </p>
      }
    </div>
  `,
  styleUrl: './sl-program-item-component.css',
  host: { '[class.inactive]': 'content().active === false' },
})
export class SlProgramItemComponent {
  readonly content = input.required<Content>();
  readonly showFullBody = input(false, { transform: booleanAttribute });

  protected readonly messages = ProgramsMessages;
  /**
   * Stays HTML, unlike the text of a content item. The word for more is added as part of the
   * shortening.
   */
  protected readonly bodyHtml = computed(() => {
    const { description } = this.content();
    return this.showFullBody()
      ? description
      : safeHtmlTruncate(description, CLIP_LENGTH, `... ${ProgramsMessages.MORE}`);
  });
}
