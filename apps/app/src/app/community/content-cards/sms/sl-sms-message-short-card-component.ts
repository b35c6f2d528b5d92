/*
 * Shows a text message as a notice with a badge, its author and age, a menu and the message
 * itself. It accepts the short and the long view alike, which is why the long card can embed it
 * unchanged. The keywords to mark come in through the base class and go to the directive that
 * renders the message.
 */
import { Component } from '@angular/core';
import type { LongSmsMessageCardView, ShortSmsMessageCardView } from '#generated/content_view';
import { MarkedTextDirective } from '#ui/html/safe-html-directive.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { RelativeTimePipe } from '#ui/time/relative-time-pipe.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardMenuComponent } from '../parts/sl-card-menu-component.ts';
import { ShortCardBase } from '../components/short-card-base.ts';

/**
 * Author and time may each be missing, and the dash appears only between two present values. The
 * pre-line style keeps the line breaks of the message.
 */
@Component({
  selector: 'sl-sms-message-short-card',
  imports: [MarkedTextDirective, RelativeTimePipe, SlCardMenuComponent, SlIconComponent],
  template: `
    @let author = content().authorPersonView?.displayName;
    @let time = content().timestamp;
    <span class="badge"><sl-icon iconName="sl-sms-o" /></span>
    <div>
      <h2>{{ messages.TEXT_MESSAGE }}</h2>
      <small
        >{{ author }}{{ author && time ? ' - ' : '' }}{{ time ? (time | relativeTime) : '' }}</small
      >
    </div>
    <sl-card-menu [context]="context()" [contentHash]="content().contentHash" />
    <p class="message" [slMarkedText]="content().message" [markKeywords]="markKeywords()"></p>
  `,
  styleUrl: '../parts/notice.css',
  styles: `
    :host {
      --badge-color: var(--sl-success);
    }
    p {
      white-space: pre-line;
    }
  `,
})
export class SlSmsMessageShortCardComponent extends ShortCardBase<
  ShortSmsMessageCardView | LongSmsMessageCardView
> {
  protected readonly messages = ContentCardsMessages;
}
