import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ModuleToggleKey } from '#domain/sorla';
import type { LongEventCardView } from '#generated/content_view';
import { SlBtnComponent } from '#ui/button';
import { SlIconComponent } from '#ui/icon';
import { OverlayOutlet } from '#ui/outlet';
import {
  LongCardBase,
  SlCardBannerComponent,
  SlLongCardBaseComponent,
  SlLongCardTextComponent,
  SlPointsBannerComponent,
} from '#app/community/content-cards/components';
import { EventContentService } from '#app/community/event-data';
import { SlGalleryPhotoEventStreamComponent } from '#app/community/gallery/components';
import { LinkOpenerService } from '#app/core/link-opener';
import { SorlaFacade } from '#app/session';
import { eventOverlayCommands } from '../manage/event-overlays.ts';
import { SlEventManagementComponent } from '../manage/sl-event-management-component.ts';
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
    SlEventManagementComponent,
    SlGalleryPhotoEventStreamComponent,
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
  private readonly events = inject(EventContentService);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);

  protected readonly messages = EventCardsMessages;
  protected readonly bannerImageSizes = ['longcardbanner', 'cardbanner', 'banner'];
  protected readonly addingEventToCalendar = signal(false);
  protected readonly canManageEvent = computed(
    () => !!this.contextHash() && this.events.checkIfCanManageEvent(this.content()),
  );
  protected readonly hasGallery = computed(
    () =>
      !!this.contentHash() && this.sorla.getModuleEnabled(ModuleToggleKey.PHOTO_GALLERY_ENABLED),
  );
  protected readonly canAnswer = computed(
    () => !!this.contextHash() && this.content().allowGoing && !this.content().cancelled,
  );
  /** The title stands with the date, so the text below leaves it out. */
  protected readonly textContent = computed(() => ({ ...this.content(), title: '' }));

  protected async addEventToCalendar(): Promise<void> {
    this.addingEventToCalendar.set(true);
    await this.calendar.addLongEventContentToCalendar(this.content(), this.contextHash());
    this.addingEventToCalendar.set(false);
  }

  protected seePeople(): void {
    void this.router.navigate(eventOverlayCommands('guests', this.contextHash()));
  }

  /** Opens the event's photos, with the viewer on the chosen one. */
  protected gotoEventGallery(photo: string): void {
    const primary = ['home', 'gallery', 'event', this.contextHash()];
    const outlets = { primary, [OverlayOutlet.OVERLAY]: null };
    void this.router.navigate(['/', { outlets }], { queryParams: { photo } });
  }

  protected openBuyTicketUrl(): void {
    this.linkOpener.open(this.content().ticketUrl);
  }
}
