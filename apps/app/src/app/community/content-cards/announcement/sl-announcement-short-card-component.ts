/*
 * Renders an announcement as a notice with a badge, a title, its age and a text of limited length.
 * The host listens for clicks, and toggle() passes them to the clipped text, whose own state
 * decides whether the More button is drawn. The long card fills the slot with its own body; the
 * clipped text isn't created then, and a click has nothing to unfold.
 */
import { Component, viewChild } from '@angular/core';
import type { LongAnnouncementCardView, ShortAnnouncementCardView } from '#generated/content_view';
import { SlClippedHtmlComponent } from '#ui/clipped-html/sl-clipped-html-component.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { RelativeTimePipe } from '#ui/time/relative-time-pipe.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardMenuComponent } from '../parts/sl-card-menu-component.ts';
import { SlPostedInComponent } from '../parts/sl-posted-in-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';

/**
 * A tap unfolds the whole text, and another one folds it again. Projected content replaces the
 * text.
 */
@Component({
  selector: 'sl-announcement-short-card',
  imports: [
    RelativeTimePipe,
    SafeHtmlDirective,
    SlCardMenuComponent,
    SlClippedHtmlComponent,
    SlIconComponent,
    SlPostedInComponent,
  ],
  template: `
    <span class="badge"><sl-icon iconName="sl-announcement-o" /></span>
    <div>
      <!-- eslint-disable-next-line @angular-eslint/template/elements-content -- the directive fills it -->
      <h2
        [slSafeHtml]="content().title || messages.ANNOUNCEMENT"
        [markKeywords]="markKeywords()"
      ></h2>
      <small>{{ messages.ANNOUNCEMENT }} · {{ content().timestamp | relativeTime }}</small>
    </div>
    <sl-card-menu [context]="context()" [contentHash]="content().contentHash" [pinned]="pinned()" />
    <div class="message">
      <ng-content>
        <sl-clipped-html
          #text
          class="rich-text"
          markLinks
          [fullHtml]="content().body"
          [clippedLength]="maxBodyLength"
          [markKeywords]="markKeywords()"
        >
          @if (!text.isFullHtmlShowing()) {
            <button type="button" class="more-link" sl-clipped-html-tail>
              {{ messages.MORE }}
            </button>
          }
        </sl-clipped-html>
      </ng-content>
      <sl-posted-in [groupHash]="content().ownerGroupHash" />
    </div>
  `,
  styleUrl: '../parts/notice.css',
  styles: `
    :host {
      --badge-color: var(--sl-warning);
    }
    .more-link {
      font: var(--sl-type-label-sm);
      color: var(--sl-text-link);
    }
  `,
  host: { class: 'sl-cancel-content-link', '(click)': 'toggle($event)' },
})
export class SlAnnouncementShortCardComponent extends ShortCardBase<
  ShortAnnouncementCardView | LongAnnouncementCardView
> {
  /**
   * Undefined when projected content replaces the fallback of the slot, hence the optional call in
   * toggle().
   */
  private readonly clipped = viewChild(SlClippedHtmlComponent);
  protected readonly messages = ContentCardsMessages;
  protected readonly maxBodyLength = 160;

  /**
   * Gets the clicks that bubble up to the host, from the title as well as from the text. The More
   * button has no handler of its own and relies on this one.
   */
  protected toggle({ target }: MouseEvent): void {
    // A link or another button does its own work, so the card must not fold under it. closest()
    // also finds them when the click hits an element inside, such as an icon.
    const isTaken = (target as Element).closest('a, button:not(.more-link)');
    // Selecting text with the mouse also ends with a click.
    if (!isTaken && getSelection()?.type !== 'Range') this.clipped()?.toggleFullHtml();
  }
}
