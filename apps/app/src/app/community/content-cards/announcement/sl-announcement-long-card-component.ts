/*
 * Shows a whole announcement by reusing the short card and projecting the full body into it, where
 * it takes the place of the clipped text. The card's context hash becomes the context of the short
 * card.
 */
import { Component } from '@angular/core';
import type { LongAnnouncementCardView } from '#generated/content_view';
import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';
import { UgcLinksContentDirective } from '#app/community/link-previews/components/ugc-links-content-directive.ts';
import { LongCardBase } from '../components/long-card-base.ts';
import { SINGLE_CARD_OVERLAY } from '../parts/single-card-overlay.ts';
import { SlAnnouncementShortCardComponent } from './sl-announcement-short-card-component.ts';

@Component({
  selector: 'sl-announcement-long-card',
  imports: [SlAnnouncementShortCardComponent, UgcLinksContentDirective],
  template: `
    <sl-announcement-short-card [content]="content()" [context]="contextHash()">
      <div class="rich-text" [ugcLinksContent]="content().body"></div>
    </sl-announcement-short-card>
  `,
  styleUrl: '../parts/single-card.css',
})
export class SlAnnouncementLongCardComponent extends LongCardBase<LongAnnouncementCardView> {
  /**
   * Hands over a shared constant, so the overlay's configuration doesn't depend on the
   * announcement that is shown.
   */
  override registerOnOverlayConfig(hook: (config: OverlayConfig) => void): void {
    hook(SINGLE_CARD_OVERLAY);
  }
}
