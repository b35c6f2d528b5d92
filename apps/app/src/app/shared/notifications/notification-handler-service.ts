import { Injector, Service, inject, runInInjectionContext } from '@angular/core';
import { type Notification, NotificationSchema } from '#generated/notification';
import { FailureService } from '#ui/failure/failure-service.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import {
  NOTIFICATION_HANDLERS,
  type NotificationHandler,
  type NotificationHandlerRow,
  type NotificationHandlers,
  type NotificationRoad,
} from './notification-handlers.ts';
import { NotificationMessages } from './notification-messages.ts';
import { NotificationsFacade } from './notifications-facade.ts';

/** Passes a notification to the handlers that the registry names for it. */
@Service()
export class NotificationHandlerService {
  private readonly analytics = inject(AnalyticsService);
  private readonly failures = inject(FailureService);
  private readonly injector = inject(Injector);
  private readonly loadRows = inject(NOTIFICATION_HANDLERS);
  private readonly notifications = inject(NotificationsFacade);
  private readonly sorla = inject(SorlaFacade).sorlaInfo;
  private lastLoad: Promise<unknown> = Promise.resolve();

  async arrive(notification: Notification, road: 'arrival' | 'push'): Promise<void> {
    const sorlaHash = this.sorla()?.hash;
    const handle = async (row: NotificationHandlerRow) => {
      await this.run(this.loadInOrder(row.load), notification, sorlaHash);
      const isStillHere = this.sorla()?.hash === sorlaHash;
      if (row.marksRead && isStillHere) this.notifications.markAsRead(notification);
    };
    try {
      const all = await this.loadInOrder(this.loadRows);
      await Promise.all(rowsFor(all, notification, road).map(handle));
    } catch (error) {
      this.failures.report(error);
    }
  }

  /** Called when the user presses the notification, in the list or outside the application. */
  async clickNotification(notification: Notification): Promise<void> {
    const { case: action } = notification.action;
    const sorlaHash = this.sorla()?.hash;
    const isUnread = !this.notifications.isRead(notification);
    if (isUnread) this.notifications.markAsRead(notification);
    const actionNumber = action ? NotificationSchema.field[action].number : 0;
    this.analytics.sendNotificationOpened(String(actionNumber));
    try {
      // The user doesn't wait for the notifications that have just arrived.
      const all = await this.loadRows();
      const isFirst = isUnread && action !== 'actionGroupContent';
      const first = isFirst ? rowsFor(all, notification, 'first opening') : [];
      const opening = rowsFor(all, notification, 'opening');
      const rows = first.concat(opening.find(({ types }) => types) ?? opening.slice(0, 1));
      await Promise.all(rows.map(row => this.run(row.load(), notification, sorlaHash)));
    } catch (error) {
      this.failures.show(NotificationMessages.OPEN_FAILED, error);
    }
  }

  private async run(
    loading: Promise<NotificationHandler>,
    notification: Notification,
    sorlaHash: string | undefined,
  ): Promise<void> {
    const handler = await loading;
    // The user may have changed the Sorla while the handler's code was loading.
    if (this.sorla()?.hash !== sorlaHash) return;
    await runInInjectionContext(this.injector, () => handler(notification));
  }

  /**
   * The browser may finish simultaneous imports in any order, but notifications have to be handled in
   * the order in which they arrived.
   */
  private loadInOrder<T>(load: () => Promise<T>): Promise<T> {
    const loading = this.lastLoad.then(load);
    this.lastLoad = loading.catch(() => undefined);
    return loading;
  }
}

const rowsFor = (
  rows: NotificationHandlers,
  { notificationType, action }: Notification,
  road: NotificationRoad,
): NotificationHandlers =>
  rows.filter(
    row =>
      row.on.includes(road) &&
      (!row.types || row.types.some(type => type === notificationType)) &&
      (!row.action || row.action === action.case),
  );
