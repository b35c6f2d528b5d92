import { inject } from '@angular/core';
import { EventStatus } from '#domain/event/event-status.ts';
import type { NotificationHandler } from '#app/shared/notifications/notification-handlers.ts';
import { EventContentService } from './event-content-service.ts';

/** Shows the event as an invitation on cards from before it. An answer stays. */
export const markInvitation: NotificationHandler = ({ action }) => {
  const events = inject(EventContentService);
  const contextHash =
    action.case === 'actionOpenContent' ? action.value.contentContextHash : undefined;
  if (contextHash && !events.getCheckIn(contextHash)) {
    events.setCheckIn(contextHash, EventStatus.INVITED);
  }
};
