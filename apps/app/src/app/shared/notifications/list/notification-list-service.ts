import { Service, inject } from '@angular/core';
import type { Notification } from '#generated/notification';
import { NotificationManager } from '#generated/services/notification_manager';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { NOTIFICATION_LIST } from '../notification-names.ts';
import { NotificationsFacade } from '../notifications-facade.ts';

type NotificationFilterType = 'all' | 'unread' | 'read';

/** How many notifications are read at once to find one of them. */
const SEARCH_PAGE = 50;
/** How long the user waits for that, in milliseconds. */
const LONGEST_SEARCH = 5000;

/** Fetches the notification list page by page. */
@Service({ autoProvided: false })
export class NotificationListService {
  private readonly client = grpcClient(NotificationManager);
  private readonly notifications = inject(NotificationsFacade);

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
   * Whether the backend no longer lists the notification, because its record was deleted or taken back. The
   * list is loaded again then. Without an answer in time, the notification counts as it is.
   */
  async isWithdrawn(notification: Notification): Promise<boolean> {
    const limit = new Promise<true>(resolve => setTimeout(() => resolve(true), LONGEST_SEARCH));
    const isListed = await Promise.race([this.isListed(notification), limit]).catch(() => true);
    if (!isListed) void this.list.restart();
    return !isListed;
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
