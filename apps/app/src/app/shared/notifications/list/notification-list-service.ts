import { Service, inject } from '@angular/core';
import type { Notification } from '#generated/notification';
import { NotificationManager } from '#generated/services/notification_manager';
import { createPagedDataSource } from '#ui/list/create-paged-data-source.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { NOTIFICATION_LIST } from '../notification-names.ts';
import { NotificationsFacade } from '../notifications-facade.ts';

type NotificationFilterType = 'all' | 'unread' | 'read';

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

  private countUnread(): number {
    return this.list.entries().filter(({ item }) => !this.notifications.isRead(item)).length;
  }
}
