/*
 * Draws a full graphic with the common short card frame and replaces just the byline, so the other
 * regions keep their default content. The new byline holds only the menu, laid over the top right
 * corner of the card; this works because the frame is positioned relatively. Since no title is
 * visible there, a hidden heading names the card for screen readers. `pinned` goes to the frame
 * and to the menu.
 */
import { Component } from '@angular/core';
import type { ShortInspirationCardView } from '#generated/content_view';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardMenuComponent } from '../parts/sl-card-menu-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';
import {
  ShortCardSlotDirective,
  SlShortCardComponent,
} from '../components/sl-short-card-component.ts';

/** A full graphic. It consists only of its picture. */
@Component({
  selector: 'sl-inspiration-short-card',
  imports: [ShortCardSlotDirective, SlCardMenuComponent, SlShortCardComponent],
  template: `
    <sl-short-card
      [content]="content()"
      [context]="context()"
      [pinned]="pinned()"
      [markKeywords]="markKeywords()"
      [commentRoles]="commentRoles()"
    >
      <sl-short-card-byline>
        <h2 class="visually-hidden">{{ messages.GRAPHIC }}</h2>
        <sl-card-menu [pinned]="pinned()" />
      </sl-short-card-byline>
    </sl-short-card>
  `,
  styles: `
    sl-short-card {
      position: relative;
    }
    sl-short-card-byline {
      position: absolute;
      inset: 1.5rem 1.75rem auto auto;
      z-index: 1;
    }
  `,
})
export class SlInspirationShortCardComponent extends ShortCardBase<ShortInspirationCardView> {
  protected readonly messages = ContentCardsMessages;
}
