import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { hasEventEnded } from '#domain/event/event-time.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { ShortEventCardView } from '#generated/content_view';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { ShortCardBase } from '#app/community/content-cards/components/short-card-base.ts';
import {
  ShortCardSlotDirective,
  SlShortCardComponent,
} from '#app/community/content-cards/components/sl-short-card-component.ts';
import { SlCardBannerComponent } from '#app/community/content-cards/components/sl-card-banner-component.ts';
import { SlPointsBannerComponent } from '#app/community/content-cards/components/sl-points-banner-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { EventCardsMessages } from './event-cards-messages.ts';
import { EventGoingStateComponent } from './event-going-state-component.ts';
import { SlEventFactsComponent } from './sl-event-facts-component.ts';

/** The card of an event in the feed, with the buttons for answering it. */
@Component({
  selector: 'sl-event-short-card',
  imports: [
    EventGoingStateComponent,
    ShortCardSlotDirective,
    SlBtnComponent,
    SlCardBannerComponent,
    SlEventFactsComponent,
    SlPointsBannerComponent,
    SlShortCardComponent,
  ],
  template: `
    <sl-short-card
      [content]="content()"
      [context]="context()"
      [pinned]="pinned()"
      [markKeywords]="markKeywords()"
      [commentRoles]="commentRoles()"
    >
      <sl-short-card-featured-image>
        @if (content().featuredImage; as image) {
          <sl-card-banner [image]="image" [content]="content()" />
        }
        <sl-points-banner [points]="content().points" />
      </sl-short-card-featured-image>
      <sl-short-card-title />
      <sl-short-card-body>
        <sl-event-facts
          [content]="content()"
          [context]="context()"
          [markKeywords]="markKeywords()"
        />
        @if (context() && content().allowGoing && !content().cancelled) {
          @if (!isOver()) {
            <sl-event-going-state [content]="content()" [context]="context()" />
          } @else if (canAddPhotos()) {
            <sl-btn variant="outlined" size="small" (pressed)="addPhotos()">{{
              messages.ADD_PHOTOS
            }}</sl-btn>
          }
        }
      </sl-short-card-body>
    </sl-short-card>
  `,
  styles: `
    sl-short-card-featured-image {
      position: relative;
    }
    sl-points-banner {
      position: absolute;
      inset: 0.75rem 0.75rem auto auto;
      z-index: 1;
    }
    sl-short-card-body {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.75rem;
    }
  `,
})
export class SlShortEventCardComponent extends ShortCardBase<ShortEventCardView> {
  private readonly now = injectNow(MINUTE);
  private readonly permissions = inject(PermissionsService);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);

  protected readonly messages = EventCardsMessages;
  protected readonly isOver = computed(() => {
    this.now();
    return hasEventEnded(this.content().startTimestamp, this.content().endTimestamp);
  });
  protected readonly canAddPhotos = computed(
    () =>
      this.sorla.getModuleEnabled(ModuleToggleKey.PHOTO_GALLERY_ENABLED) &&
      this.permissions.hasPermission(Permission.GALLERY_ADD_PHOTO),
  );

  protected addPhotos(): void {
    const outlets = { [OverlayOutlet.OVERLAY]: ['gallery', 'add', 'event', this.context()] };
    void this.router.navigate(['/', { outlets }]);
  }
}
