/*
 * Handles one kind of notification action by storing which response to show and then opening the
 * challenge; other actions are ignored.
 */
import { inject } from '@angular/core';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import type { NotificationHandler } from '#app/shared/notifications/notification-handlers.ts';

/** Opens the challenge with the response that the notification is about. */
export const openChallengeResponse: NotificationHandler = ({ action }) => {
  if (action.case !== 'actionOpenChallengeResponse') return;
  const { challengeContextHash, responseContextHash } = action.value;
  const viewState = inject(ContentViewStateService);
  // Set before the content opens, so that the view can find the response from the start.
  viewState.setStateValue(challengeContextHash, 'responseContextHash', responseContextHash);
  return viewState.openContent(challengeContextHash);
};
