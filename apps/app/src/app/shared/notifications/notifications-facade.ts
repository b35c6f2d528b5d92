import { Service, inject } from '@angular/core';
import { ReducerManager, Store } from '@ngrx/store';
import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import type { Notification } from '#generated/notification';
import { NotificationManager } from '#generated/services/notification_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { NotificationActions, notificationsFeature } from './notifications-store.ts';

/** The group with the new content. A request to join isn't content, and waits for an answer. */
const groupHashOf = ({ action }: Notification) =>
  action.case === 'actionGroupContent' && action.value.action !== GroupNotificationAction.MEMBERS
    ? action.value.groupHash
    : undefined;

/**
 * The user's unread notifications. Marking them as viewed or read shows at once, without waiting
 * for the backend.
 */
@Service()
export class NotificationsFacade {
  private readonly client = grpcClient(NotificationManager);
  private readonly failures = inject(FailureService);
  private readonly store = inject(Store);

  readonly entries = this.store.selectSignal(notificationsFeature.selectEntries);
  private readonly readIds = this.store.selectSignal(notificationsFeature.selectReadIds);

  constructor() {
    inject(ReducerManager).addReducer(notificationsFeature.name, notificationsFeature.reducer);
  }

  add(message: Notification): void {
    const { notificationId: id, notificationType } = message;
    const entry = { id, notificationType, message, groupHash: groupHashOf(message) };
    this.store.dispatch(NotificationActions.add({ entry }));
  }

  isRead({ read, notificationId }: Notification): boolean {
    return read || this.readIds().includes(notificationId);
  }

  /** Also marks the group's other unread notifications. */
  markAsRead(notification: Notification): void {
    const { notificationId: id } = notification;
    const groupHash = groupHashOf(notification);
    const siblings = this.entries().filter(
      entry => groupHash && entry.groupHash === groupHash && entry.id !== id,
    );
    const ids = [...siblings.map(entry => entry.id), id];
    this.client.markRead({ notificationId: ids }).catch(this.failures.report);
    this.store.dispatch(NotificationActions.markAsRead({ ids }));
  }

  markAllViewed(): void {
    const notificationId = this.entries().map(({ id }) => id);
    this.client.markViewed({ notificationId }).catch(this.failures.report);
    this.store.dispatch(NotificationActions.viewed());
  }
}
