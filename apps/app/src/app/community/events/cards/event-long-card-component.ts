import { Component, computed, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { LongEventCardView } from '#generated/content_view';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { LongCardBase } from '#app/community/content-cards/components/long-card-base.ts';
import { SlCardBannerComponent } from '#app/community/content-cards/components/sl-card-banner-component.ts';
import { SlLongCardBaseComponent } from '#app/community/content-cards/components/sl-long-card-base-component.ts';
import { SlLongCardTextComponent } from '#app/community/content-cards/components/sl-long-card-text-component.ts';
import { SlPointsBannerComponent } from '#app/community/content-cards/components/sl-points-banner-component.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { EventContentService } from '#app/community/event-data/event-content-service.ts';
import { SlGalleryPhotoEventStreamComponent } from '#app/community/gallery/components/sl-gallery-photo-event-stream-component.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { eventOverlayCommands } from '../manage/event-overlays.ts';
import { SlEventManagementComponent } from '../manage/sl-event-management-component.ts';
import { EventCardsMessages } from './event-cards-messages.ts';
import { EventGoingStateComponent } from './event-going-state-component.ts';
import { MobileCalendarService } from './mobile-calendar-service.ts';
import { SlEventFactsComponent } from './sl-event-facts-component.ts';

/** The page of an event. */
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
  private readonly updates = inject(CardUpdatesService);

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
  /** The event with what has become known since it was loaded, such as that it is cancelled. */
  protected readonly current = computed(() =>
    this.updates.apply(this.contextHash(), this.content()),
  );
  protected readonly canAnswer = computed(
    () => !!this.contextHash() && this.current().allowGoing && !this.current().cancelled,
  );
  /** The title stands beside the date, so it isn't repeated in the text. */
  protected readonly textContent = computed(() => ({ ...this.content(), title: '' }));

  protected async addEventToCalendar(): Promise<void> {
    this.addingEventToCalendar.set(true);
    await this.calendar.addLongEventContentToCalendar(this.content(), this.contextHash());
    this.addingEventToCalendar.set(false);
  }

  protected seePeople(): void {
    void this.router.navigate(eventOverlayCommands('guests', this.contextHash()));
  }

  /** Opens the photos of the event, starting with the chosen one. */
  protected gotoEventGallery(photo: string): void {
    const primary = ['home', 'gallery', 'event', this.contextHash()];
    const outlets = { primary, [OverlayOutlet.OVERLAY]: null };
    void this.router.navigate(['/', { outlets }], { queryParams: { photo } });
  }

  protected openBuyTicketUrl(): void {
    this.linkOpener.open(this.content().ticketUrl);
  }
}
