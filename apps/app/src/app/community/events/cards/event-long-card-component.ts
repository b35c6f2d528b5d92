import { Component, computed, inject, signal } from '@angular/core';
import { hasEventEnded } from '#domain/event';
import type { LongEventCardView } from '#generated/content_view';
import { SlBtnComponent } from '#ui/button';
import { SlIconComponent } from '#ui/icon';
import { MINUTE, injectNow } from '#ui/time';
import {
  LongCardBase,
  SlCardBannerComponent,
  SlLongCardBaseComponent,
  SlLongCardTextComponent,
  SlPointsBannerComponent,
} from '#app/community/content-cards/components';
import { LinkOpenerService } from '#app/core/link-opener';
import { EventCardsMessages } from './event-cards-messages.ts';
import { EventGoingStateComponent } from './event-going-state-component.ts';
import { MobileCalendarService } from './mobile-calendar-service.ts';
import { SlEventFactsComponent } from './sl-event-facts-component.ts';

/** The event's own page. */
@Component({
  selector: 'sl-event-long-card',
  imports: [
    EventGoingStateComponent,
    SlBtnComponent,
    SlCardBannerComponent,
    SlEventFactsComponent,
    SlIconComponent,
    SlLongCardBaseComponent,
    SlLongCardTextComponent,
    SlPointsBannerComponent,
  ],
  templateUrl: './event-long-card-component.html',
  styleUrl: './event-long-card-component.css',
})
export class EventLongCardComponent extends LongCardBase<LongEventCardView> {
  private readonly calendar = inject(MobileCalendarService);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly now = injectNow(MINUTE);

  protected readonly messages = EventCardsMessages;
  protected readonly bannerImageSizes = ['longcardbanner', 'cardbanner', 'banner'];
  protected readonly addingEventToCalendar = signal(false);
  protected readonly canAnswer = computed(() => {
    this.now();
    const { allowGoing, cancelled, startTimestamp, endTimestamp } = this.content();
    const isOver = hasEventEnded(startTimestamp, endTimestamp);
    return !!this.contextHash() && allowGoing && !cancelled && !isOver;
  });
  /** The title stands with the date, so the text below leaves it out. */
  protected readonly textContent = computed(() => ({ ...this.content(), title: '' }));

  protected async addEventToCalendar(): Promise<void> {
    this.addingEventToCalendar.set(true);
    await this.calendar.addLongEventContentToCalendar(this.content(), this.contextHash());
    this.addingEventToCalendar.set(false);
  }

  protected openBuyTicketUrl(): void {
    this.linkOpener.open(this.content().ticketUrl);
  }
}
