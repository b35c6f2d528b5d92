/*
 * Maps notifications to the code that reacts to them. Each row names the moments it applies to,
 * selects notifications by type or by action, and has a load function that resolves to the
 * handler. Loading is separate from running, so a feature's code is imported only when its load is
 * called. One type may appear in several rows, each with its own effect.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import {
  BADGE_NOTIFICATIONS,
  POINTS_NOTIFICATIONS,
} from '#domain/notification/notification-kind.ts';
import { viewIdCommands } from '#domain/student-id/view-id-route.ts';
import { ToolsRoutes } from '#domain/tools/tools-routes.ts';
import type { NotificationHandlers } from '#app/shared/notifications/notification-handlers.ts';

/**
 * Wrapped in functions so that nothing is imported when the registry itself loads. Rows sharing a
 * module can call the same function, since repeated dynamic imports resolve to the same module
 * instance.
 */
const alerts = () => import('./shared/notifications/handlers/alert-handlers.ts');
const content = () => import('./community/moderation/content-notification-handlers.ts');
const idUploads = () => import('./tools/student-id/upload/id-notification-handlers.ts');
const celebrations = () => import('./shared/notifications/handlers/celebration-handlers.ts');

/**
 * as const keeps the literal types, which a plain array would widen to string. Two rows below use
 * the list, so a type added here is both shown and refreshes the figures.
 */
const BEHAVIOR_NOTIFICATIONS = [
  'BM_PRAISE',
  'BM_GUIDANCE',
  'BM_CONSEQUENCE_PRAISE',
  'BM_CONSEQUENCE_GUIDANCE',
] as const;

/**
 * The handlers for notifications that arrive or are opened. A notification without a row is only
 * marked as read.
 */
export const NotificationHandlerRegistry: NotificationHandlers = [
  {
    on: ['arrival', 'first opening'],
    types: POINTS_NOTIFICATIONS,
    marksRead: true,
    // Resolves to the function itself without calling it; running it is left to the user of the
    // registry.
    load: async () => (await celebrations()).celebratePoints,
  },
  {
    on: ['arrival', 'first opening'],
    types: BADGE_NOTIFICATIONS,
    marksRead: true,
    load: async () => (await celebrations()).celebrateBadge,
  },
  {
    on: ['arrival', 'opening'],
    types: BEHAVIOR_NOTIFICATIONS,
    marksRead: true,
    load: async () => (await alerts()).showBehavior,
  },
  {
    on: ['arrival'],
    types: [...BEHAVIOR_NOTIFICATIONS, ...POINTS_NOTIFICATIONS],
    // Covers types that also have a row of their own above. This one only refreshes figures and
    // leaves marksRead to those rows.
    load: async () => (await import('./school/points/refresh-own-figures.ts')).refreshOwnFigures,
  },
  {
    on: ['arrival'],
    types: ['EVENT_INVITE'],
    // Invitations have two arrival rows: this one records the invitation in the event data, and
    // the next announces it and carries marksRead.
    load: async () => (await import('./community/event-data/mark-invitation.ts')).markInvitation,
  },
  {
    on: ['arrival'],
    types: ['EVENT_INVITE'],
    marksRead: true,
    load: async () =>
      (await import('./shared/notifications/handlers/invitation-handler.ts')).announceInvitation,
  },
  {
    on: ['push', 'opening'],
    action: 'actionAlertContent',
    load: async () => (await alerts()).showAlertContent,
  },
  {
    on: ['opening'],
    action: 'actionOpenContent',
    load: async () => (await content()).openContent,
  },
  {
    on: ['opening'],
    action: 'actionOpenChallengeResponse',
    load: async () =>
      (await import('./community/challenges/open-challenge-response.ts')).openChallengeResponse,
  },
  {
    on: ['opening'],
    action: 'actionGroupContent',
    load: async () =>
      (await import('./community/groups/open-group-notification.ts')).openGroupNotification,
  },
  {
    on: ['opening'],
    action: 'actionReportedContent',
    load: async () => (await content()).openReportedContent,
  },
  {
    on: ['opening'],
    action: 'actionGalleryPhoto',
    load: async () => (await content()).openGalleryPhoto,
  },
  {
    on: ['opening'],
    types: ['HALL_PASS_APPROVED', 'HALL_PASS_GRANTED', 'HALL_PASS_DENIED'],
    load: async () => (await alerts()).showHallPassAnswer,
  },
  {
    on: ['opening'],
    types: ['HALL_PASS_APPROVAL_REQUEST'],
    load: async () =>
      (await import('./school/hall-pass/requests/open-request-notification.ts'))
        .openRequestNotification,
  },
  {
    on: ['opening'],
    types: [
      'FLEX_TIME_ACTIVITY_ASSIGNED',
      'FLEX_TIME_ACTIVITY_REGISTERED',
      'FLEX_TIME_ACTIVITY_UNASSIGNED',
      'FLEX_TIME_ACTIVITY_REMOVED',
      'FLEX_TIME_ACTIVITY_CAPACITY_EXCEEDED',
    ],
    load: async () => (await alerts()).showFlexTimeNews,
  },
  {
    on: ['opening'],
    types: ['EXPORT_REPORT'],
    load: async () => (await alerts()).openExportedReport,
  },
  {
    on: ['push'],
    types: ['ID_UPLOADS'],
    // A push only refreshes the photos; opening the same type goes to a different handler in the
    // next row.
    load: async () => (await idUploads()).refreshIdPhotos,
  },
  {
    on: ['opening'],
    types: ['ID_UPLOADS'],
    load: async () => (await idUploads()).handleIdUploadsNotification,
  },
  {
    on: ['opening'],
    action: 'actionOpenStudentId',
    // Nothing has to be imported, so the handler is wrapped in a resolved promise to fit the shape
    // of load. It calls inject when it runs and therefore needs an injection context at that
    // moment.
    load: () => Promise.resolve(() => inject(Router).navigate(viewIdCommands())),
  },
  {
    on: ['opening'],
    action: 'actionOpenBehavior',
    load: () =>
      Promise.resolve(() =>
        inject(Router).navigate(['/', ToolsRoutes.ROOT, ToolsRoutes.BEHAVIOURS]),
      ),
  },
  {
    on: ['first opening'],
    types: ['SIS_MASS_DELETE'],
    // The class is imported first and injected later, inside the returned handler. Calling inject
    // directly after the await would throw, because an injection context does not last across an
    // await.
    load: async () => {
      const { RosterService } = await import('./admin/rostering/roster-service.ts');
      return () => inject(RosterService).handleViewError();
    },
  },
];
