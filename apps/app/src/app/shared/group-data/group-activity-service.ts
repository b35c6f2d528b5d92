import { Service, computed, inject } from '@angular/core';
import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import {
  type GroupDetailsRecord,
  GroupMembershipRank,
  resolveMyGroupStatusRank,
} from '#domain/group/group-record.ts';
import { NotificationsFacade } from '#app/shared/notifications/notifications-facade.ts';
import { readMetadata } from '#app/shared/notifications/read-metadata.ts';
import { GroupsFacade } from './groups-facade.ts';

/** Knows which groups have content that the user hasn't seen. */
@Service()
export class GroupActivityService {
  private readonly groups = inject(GroupsFacade);
  private readonly notifications = inject(NotificationsFacade);

  /** The notifications of new content. Each has a `groupHash`. */
  readonly getNewContentNotifications = computed(() =>
    this.notifications.entries().filter(({ groupHash }) => groupHash),
  );

  /**
   * Groups with unseen content come first, those with the most at the top. The others follow by
   * name.
   */
  readonly getMyGroupsSortedByActivity = computed(() => {
    const unseen = (hash: string) => this.unseenIn(hash).length;
    return this.groups.getMyGroups().toSorted((a, b) => unseen(b.hash) - unseen(a.hash));
  });

  dispatchMarkAsRead(groupHash: string): void {
    // Marking one notification marks the others of its group too.
    const [first] = this.unseenIn(groupHash);
    if (first) this.notifications.markAsRead(first.message);
  }

  /** Marks the requests to join this group as read, except those that still wait. */
  markAnsweredRequests({ hash, members }: GroupDetailsRecord): void {
    const waiting = members
      .filter(({ rank }) => resolveMyGroupStatusRank(rank) === GroupMembershipRank.PENDING)
      .map(({ person }) => person?.personHash);
    for (const { message } of this.notifications.entries()) {
      const { action } = message;
      const isRequest =
        action.case === 'actionGroupContent' &&
        action.value.groupHash === hash &&
        action.value.action === GroupNotificationAction.MEMBERS;
      const { requesterHash } = readMetadata<{ requesterHash: string }>(message) ?? {};
      const isWaiting = requesterHash ? waiting.includes(requesterHash) : waiting.length > 0;
      if (isRequest && !isWaiting) this.notifications.markAsRead(message);
    }
  }

  private unseenIn(hash: string) {
    return this.getNewContentNotifications().filter(({ groupHash }) => groupHash === hash);
  }
}
