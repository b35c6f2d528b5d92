/*
 * Shows a text message as a mini card: it supplies a fixed icon and the message text and leaves
 * the layout to the shared mini card.
 */
import { Component } from '@angular/core';
import type { ShortSmsMessageCardView } from '#generated/content_view';
import { SlMiniCardComponent } from '../parts/sl-mini-card-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';

@Component({
  selector: 'sl-sms-message-mini-card',
  imports: [SlMiniCardComponent],
  template: `<sl-mini-card
    icon="sl-sms-o"
    [text]="content().message"
    [content]="content()"
    [context]="context()"
  />`,
})
export class SlSmsMessageMiniCardComponent extends ShortCardBase<ShortSmsMessageCardView> {}
