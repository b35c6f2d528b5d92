import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import type { Notification } from '#generated/notification';
import { escapeHtml } from '../escape-html.ts';
import { notificationsOf, notify, withdrawNotifications } from '../notifications/notify.ts';
import { displayNameOf } from '../people/person-view.ts';
import type { Person, School } from '../school.ts';
import { groupContentNotice } from './group-content-notice.ts';
import type { SchoolGroup } from './school-group.ts';

const isRequest =
  ({ hash }: SchoolGroup, requesterHash: string) =>
  ({ action, metadata }: Notification) =>
    action.case === 'actionGroupContent' &&
    action.value.groupHash === hash &&
    metadata === JSON.stringify({ requesterHash });

/**
 * Notifies the owner only once, even if the person cancels and repeats the request before the owner
 * has seen it.
 */
export function announceRequest(school: School, group: SchoolGroup, requester: Person): void {
  const isSame = isRequest(group, requester.hash);
  if (notificationsOf(school, group.ownerHash).some(one => !one.viewed && isSame(one))) return;
  const body = `${escapeHtml(displayNameOf(requester))} asks to join`;
  notify(school, [group.ownerHash], {
    ...groupContentNotice(group, body, GroupNotificationAction.MEMBERS),
    metadata: { requesterHash: requester.hash },
  });
}

/** A later request of the same person notifies the owner again. */
export function settleRequest(school: School, group: SchoolGroup, requesterHash: string): void {
  withdrawNotifications(school, group.ownerHash, isRequest(group, requesterHash));
}
