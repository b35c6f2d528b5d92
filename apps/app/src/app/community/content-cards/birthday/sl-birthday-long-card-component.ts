/*
 * Shows a birthday card in full and lets a tap on the people open their list in an overlay. The
 * shared greeting has a slot for this, which gets a button that covers the people. The card hands
 * its own view to the overlay's route through the content cache, with the context hash as the key.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import type { LongBirthdayCardView } from '#generated/content_view';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { LongCardBase } from '../components/long-card-base.ts';
import { SlLongCardBaseComponent } from '../components/sl-long-card-base-component.ts';
import { SlBirthdayGreetingComponent } from './sl-birthday-greeting-component.ts';

@Component({
  selector: 'sl-birthday-long-card',
  imports: [SlBirthdayGreetingComponent, SlLongCardBaseComponent],
  template: `
    <sl-long-card-base [component]="this">
      <sl-birthday-greeting [content]="content()">
        @if (contextHash()) {
          <button
            type="button"
            [attr.aria-label]="messages.CELEBRATING(content().birthdayPerson.length)"
            (click)="openMemberListOverlay()"
          ></button>
        }
      </sl-birthday-greeting>
    </sl-long-card-base>
  `,
  styles: `
    button {
      position: absolute;
      inset: 0;
      border-radius: var(--sl-radius-medium);
    }
  `,
})
export class SlBirthdayLongCardComponent extends LongCardBase<LongBirthdayCardView> {
  private readonly cache = inject(ContentDataCacheService);
  private readonly router = inject(Router);

  protected readonly messages = ContentCardsMessages;

  /**
   * Reads the content at the time of the call, so the input must be set by then.
   */
  override registerOnOverlayConfig(hook: (config: OverlayConfig) => void): void {
    hook({ mobileTransparentNav: true, background: this.content().backgroundColor });
  }

  /**
   * Needs a context hash, which is why the template draws the button only if there is one.
   */
  protected openMemberListOverlay(): void {
    const hash = this.contextHash();
    // Stored before the navigation starts, so that the entry exists when the route opens.
    this.cache.storeData(hash, {
      $typeName: 'sorla.content.ContentView',
      commentContextHash: '',
      view: { case: 'longBirthdayCard', value: this.content() },
    });
    // Names just the overlay outlet, so the page below it stays as it is.
    const outlets = { [OverlayOutlet.OVERLAY]: ['view', 'birthday~people', 'today', hash] };
    void this.router.navigate(['/', { outlets }], { queryParamsHandling: 'preserve' });
  }
}
