/*
 * Starts the notification and message services in one fixed order and passes their rejected
 * promises to the failure service. Badge syncing can also be requested separately, on the same
 * badge instance.
 */
import { Service, inject } from '@angular/core';
import { FirebaseMessaging } from '#platform/push/firebase-messaging.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { MessagingFacade } from '../community/messaging/messaging-facade.ts';
import { DeviceUpdaterService } from '../shared/notifications/device-updater-service.ts';
import { NotificationBadgeSyncService } from '../shared/notifications/notification-badge-sync-service.ts';
import { NotificationListenerService } from '../shared/notifications/notification-listener-service.ts';

/** Starts everything that receives notifications and messages. */
@Service()
export class InboxService {
  /**
   * Declared above the list, because field initializers run from top to bottom and the list reads
   * this field.
   */
  private readonly badge = inject(NotificationBadgeSyncService);
  private readonly failures = inject(FailureService);
  /** The order matters: the push port doesn't repeat messages, so its listeners start first. */
  private readonly services: readonly { startup(): unknown }[] = [
    inject(NotificationListenerService),
    inject(MessagingFacade),
    this.badge,
    inject(FirebaseMessaging),
    inject(DeviceUpdaterService),
  ];

  startup(): void {
    // Calls each startup without awaiting the one before, so a slow or rejected one doesn't hold
    // up the rest.
    for (const service of this.services)
      Promise.resolve(service.startup()).catch(this.failures.report);
  }

  syncBadgeCount(): void {
    this.badge.syncBadgeCount().catch(this.failures.report);
  }
}
