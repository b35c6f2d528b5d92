import { Directive, inject, input } from '@angular/core';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import type { OverlayContent } from '#app/shell/overlay/overlay-content.ts';
import { EventManageMessages } from './event-manage-messages.ts';
import { injectEventTitle } from './inject-event-title.ts';

/** The base of overlays about the people of an event. Closing them returns to the event. */
@Directive()
export abstract class EventOverlayPage implements OverlayContent {
  private readonly viewState = inject(ContentViewStateService);

  /** The event's context hash. Set by the route. */
  readonly hash = input.required<string>();

  protected readonly messages = EventManageMessages;
  protected readonly eventTitle = injectEventTitle(this.hash);

  async onOverlayClose(): Promise<true> {
    await this.leave();
    return true;
  }

  protected leave(): Promise<boolean> {
    return this.viewState.returnToContent(this.hash());
  }
}
