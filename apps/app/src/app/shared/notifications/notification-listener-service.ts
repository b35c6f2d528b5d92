import { Service, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { type Notification, NotificationSchema } from '#generated/notification';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { decodePushData } from '#platform/push/decode-push-data.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { AppActions } from '#app/session/app-actions.ts';
import { NotificationHandlerService } from './notification-handler-service.ts';
import { NOTIFICATION_LIST } from './notification-names.ts';
import { NotificationsFacade } from './notifications-facade.ts';

/** Stores the notifications that are pushed or that wait at sign-in, and starts their handlers. */
@Service()
export class NotificationListenerService {
  private readonly actions$ = inject(Actions);
  private readonly handlers = inject(NotificationHandlerService);
  private readonly failures = inject(FailureService);
  private readonly notifications = inject(NotificationsFacade);
  private readonly push = inject(FirebaseMessaging);
  private readonly streams = inject(StreamManager);
  /** A notification can arrive twice: as a push and in the start-up data. */
  private readonly processed = new Set<string>();

  startup(): void {
    const decode = decodePushData(
      'notificationMessageB64',
      NotificationSchema,
      this.failures.report,
    );
    this.push.messageReceived$.pipe(decode).subscribe(notification => {
      this.file(notification);
      void this.handlers.arrive(notification, 'push');
      void this.streams.restartStreams(NOTIFICATION_LIST);
    });
    this.push.notificationClicked$.pipe(decode).subscribe(notification => {
      this.push.clearLastNotificationClicked();
      // A phone also reports a tapped notification as arriving, and the celebration must not run
      // twice.
      const hasArrived = this.processed.has(notification.notificationId);
      if (hasArrived) this.notifications.markAsRead(notification);
      this.processed.add(notification.notificationId);
      void this.handlers.clickNotification(notification);
    });
    this.actions$
      .pipe(ofType(AppActions.loadedStartupData))
      .subscribe(({ data }) => this.dispatchNotifications(data.unreadNotifications));
    this.actions$.pipe(ofType(AppActions.leftSorla)).subscribe(() => this.processed.clear());
  }

  private dispatchNotifications(notifications: readonly Notification[]): void {
    const oldestFirst = notifications.toSorted((a, b) => Number(a.timestamp - b.timestamp));
    for (const notification of oldestFirst) this.file(notification);
  }

  private file(notification: Notification): void {
    const { notificationId, read } = notification;
    if (this.processed.has(notificationId)) return;
    this.notifications.add(notification);
    if (!notificationId || read) return;
    this.processed.add(notificationId);
    void this.handlers.arrive(notification, 'arrival');
  }
}
