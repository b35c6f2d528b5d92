/*
 * Shows a full graphic as a mini card by handing its view and context to the general mini card,
 * with actions switched on. The fixed label "Graphic" serves as the text, whatever the view
 * contains.
 */
import { Component } from '@angular/core';
import type { ShortInspirationCardView } from '#generated/content_view';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlMiniCardComponent } from '../parts/sl-mini-card-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';

@Component({
  selector: 'sl-full-graphic-mini-card',
  imports: [SlMiniCardComponent],
  template: `<sl-mini-card
    showActions
    [text]="messages.GRAPHIC"
    [content]="content()"
    [context]="context()"
  />`,
})
export class SlFullGraphicMiniCardComponent extends ShortCardBase<ShortInspirationCardView> {
  protected readonly messages = ContentCardsMessages;
}
