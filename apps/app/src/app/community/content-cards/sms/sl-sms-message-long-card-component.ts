/*
 * Shows one text message in the overlay by reusing the short card, which gets the long view as its
 * content and this card's context hash as its context.
 */
import { Component } from '@angular/core';
import type { LongSmsMessageCardView } from '#generated/content_view';
import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';
import { LongCardBase } from '../components/long-card-base.ts';
import { SINGLE_CARD_OVERLAY } from '../parts/single-card-overlay.ts';
import { SlSmsMessageShortCardComponent } from './sl-sms-message-short-card-component.ts';

@Component({
  selector: 'sl-sms-message-long-card',
  imports: [SlSmsMessageShortCardComponent],
  template: `<sl-sms-message-short-card [content]="content()" [context]="contextHash()" />`,
  styleUrl: '../parts/single-card.css',
})
export class SlSmsMessageLongCardComponent extends LongCardBase<LongSmsMessageCardView> {
  /**
   * Passes the config at once, so the content view receives it as soon as it asks the rendered
   * card.
   */
  override registerOnOverlayConfig(hook: (config: OverlayConfig) => void): void {
    hook(SINGLE_CARD_OVERLAY);
  }
}
