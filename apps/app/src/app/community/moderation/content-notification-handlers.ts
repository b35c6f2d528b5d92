/*
 * Opens the content, reported content or gallery photo that a notification points to. Each handler
 * checks the action's case first and does nothing for other cases. They call inject, so they must
 * run in an injection context.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import type { NotificationHandler } from '#app/shared/notifications/notification-handlers.ts';
import { REPORTS_PATH } from './moderation-routes.ts';

export const openContent: NotificationHandler = ({ action }) =>
  action.case === 'actionOpenContent' &&
  inject(ContentViewStateService).openContent(action.value.contentContextHash);

/**
 * Opens the content above the reports page. That page loads the open reports, on which the
 * content's menu depends.
 */
export const openReportedContent: NotificationHandler = ({ action }) => {
  if (action.case !== 'actionReportedContent') return;
  const { contentContextHash, galleryPhotoUuid } = action.value;
  // The photo wins if both values are set: photo p1 with content c1 gives ['gallery', 'p1'].
  const item = galleryPhotoUuid ? ['gallery', galleryPhotoUuid] : ['view', contentContextHash];
  const outlets = { primary: REPORTS_PATH, [OverlayOutlet.OVERLAY]: item };
  return inject(Router).navigate(['/', { outlets }]);
};

export const openGalleryPhoto: NotificationHandler = ({ action }) => {
  if (action.case !== 'actionGalleryPhoto') return;
  // Only the overlay outlet is named, so the page below stays.
  const outlets = { [OverlayOutlet.OVERLAY]: ['gallery', action.value.galleryPhotoHash] };
  return inject(Router).navigate(['/', { outlets }]);
};
