import { InjectionToken } from '@angular/core';
import type { NotificationType } from '#domain/notification/notification-type.ts';
import type { Notification } from '#generated/notification';

/** Runs in an injection context, so it may call `inject()` before its first `await`. */
export type NotificationHandler = (notification: Notification) => unknown;

/**
 * When a handler runs:
 * - `arrival`: once for an unread notification, whether it was pushed or was waiting at sign-in.
 * - `push`: only when it is pushed to the open page.
 * - `opening`: whenever the user opens it. Only one row runs, and a row with `types` goes first.
 * - `first opening`: in addition, when the user opens it while it is unread.
 */
export type NotificationRoad = 'arrival' | 'push' | 'opening' | 'first opening';

export interface NotificationHandlerRow {
  readonly on: readonly NotificationRoad[];
  readonly types?: readonly NotificationType[];
  readonly action?: NonNullable<Notification['action']['case']>;
  /** Marks an arriving notification read once the handler has finished. Opening always marks it. */
  readonly marksRead?: boolean;
  readonly load: () => Promise<NotificationHandler>;
}

export type NotificationHandlers = readonly NotificationHandlerRow[];

export const NOTIFICATION_HANDLERS = new InjectionToken<() => Promise<NotificationHandlers>>(
  'notification handlers',
);
