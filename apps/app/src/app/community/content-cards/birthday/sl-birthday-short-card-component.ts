/*
 * Fits the birthday greeting into the common frame of short cards, where it takes the slot of the
 * featured image. The byline slot gets an element without content. The class adds nothing to
 * ShortCardBase, whose inputs go on to the frame unchanged.
 */
import { Component } from '@angular/core';
import type { ShortBirthdayCardView } from '#generated/content_view';
import { ShortCardBase } from '../components/short-card-base.ts';
import {
  ShortCardSlotDirective,
  SlShortCardComponent,
} from '../components/sl-short-card-component.ts';
import { SlBirthdayGreetingComponent } from './sl-birthday-greeting-component.ts';

@Component({
  selector: 'sl-birthday-short-card',
  imports: [ShortCardSlotDirective, SlBirthdayGreetingComponent, SlShortCardComponent],
  template: `
    <sl-short-card
      [content]="content()"
      [context]="context()"
      [pinned]="pinned()"
      [markKeywords]="markKeywords()"
      [commentRoles]="commentRoles()"
    >
      <sl-short-card-byline />
      <sl-short-card-featured-image
        ><sl-birthday-greeting [content]="content()"
      /></sl-short-card-featured-image>
    </sl-short-card>
  `,
})
export class SlBirthdayShortCardComponent extends ShortCardBase<ShortBirthdayCardView> {}
