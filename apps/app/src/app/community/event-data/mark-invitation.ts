import { inject } from '@angular/core';
import { EventStatus } from '#domain/event/event-status.ts';
import type { NotificationHandler } from '#app/shared/notifications/notification-handlers.ts';
import { EventContentService } from './event-content-service.ts';

/**
 * Marks the event as an invitation on cards that were loaded earlier, unless the person has already
 * answered.
 */
export const markInvitation: NotificationHandler = ({ action }) => {
  const events = inject(EventContentService);
  const contextHash =
    action.case === 'actionOpenContent' ? action.value.contentContextHash : undefined;
  const status = contextHash && events.getCheckIn(contextHash);
  if (contextHash && (!status || status === EventStatus.NONE)) {
    events.setCheckIn(contextHash, EventStatus.INVITED);
  }
};
