import { DestroyRef, Service, inject } from '@angular/core';
import type { Notification } from '#generated/notification';
import { NotificationManager } from '#generated/services/notification_manager';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { NotificationMessages } from '../notification-messages.ts';
import { NOTIFICATION_LIST } from '../notification-names.ts';
import { NotificationsFacade } from '../notifications-facade.ts';

type NotificationFilterType = 'all' | 'unread' | 'read';

/** How many notifications are read at once to find one of them. */
const SEARCH_PAGE = 50;

/** Fetches the notification list page by page. */
@Service({ autoProvided: false })
export class NotificationListService {
  private readonly client = grpcClient(NotificationManager);
  private readonly destroyRef = inject(DestroyRef);
  private readonly notifications = inject(NotificationsFacade);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  readonly list = createPagedDataSource<Notification, NotificationFilterType>({
    streamName: NOTIFICATION_LIST,
    keepsEntries: true,
    filter: 'all',
    countPresent: filter => (filter === 'unread' ? this.countUnread() : undefined),
    fetch: async ({ offset, limit, filter }) => {
      const { notifications } = await this.client.getNotifications({
        offset,
        limit,
        filterType: filter,
      });
      return notifications.flatMap(({ item }) =>
        item ? { item, itemId: item.notificationId } : [],
      );
    },
  });

  /**
   * Tells the user if the notification no longer applies, because its record was deleted or taken back since
   * the list was loaded. It has opened meanwhile, because the answer may take long.
   */
  async checkOpened(notification: Notification): Promise<void> {
    // Pages say themselves that their content is gone. Other notifications show only their own text.
    const isListed =
      !!notification.action.case || (await this.isListed(notification).catch(() => true));
    if (isListed || this.destroyRef.destroyed) return;
    this.snackBar.warning(NotificationMessages.WITHDRAWN);
    void this.list.restart();
  }

  private async isListed(wanted: Notification, offset = 0): Promise<boolean> {
    const page = { offset, limit: SEARCH_PAGE, filterType: 'all' };
    const { notifications } = await this.client.getNotifications(page);
    if (notifications.some(({ item }) => item?.notificationId === wanted.notificationId))
      return true;
    // The newest come first.
    const oldest = notifications.at(-1)?.item?.timestamp ?? 0n;
    const isLast = notifications.length < SEARCH_PAGE || oldest < wanted.timestamp;
    return !isLast && this.isListed(wanted, offset + SEARCH_PAGE);
  }

  private countUnread(): number {
    return this.list.entries().filter(({ item }) => !this.notifications.isRead(item)).length;
  }
}
