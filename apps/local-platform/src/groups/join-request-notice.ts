import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import { escapeHtml } from '../escape-html.ts';
import { notificationsOf, notify } from '../notifications/notify.ts';
import { displayNameOf } from '../people/person-view.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { groupContentNotice } from './group-content-notice.ts';
import type { SchoolGroup } from './school-group.ts';

/** The latest unanswered request of each person to each group, by the JSON text of its metadata. */
const requests = schoolData(() => new Map<string, object>());

const metadataOf = ({ hash: groupHash }: SchoolGroup, requesterHash: string) => ({
  groupHash,
  requesterHash,
});

/**
 * Notifies the owner only once, even if the person cancels and repeats the request before the owner
 * has seen it.
 */
export function announceRequest(school: School, group: SchoolGroup, requester: Person): void {
  const { ownerHash } = group;
  const request = metadataOf(group, requester.hash);
  const key = JSON.stringify(request);
  if (notificationsOf(school, ownerHash).some(one => !one.viewed && one.metadata === key)) return;
  requests(school).set(key, request);
  notify(school, [ownerHash], () => {
    const isOpen = requests(school).get(key) === request && group.pending.has(requester.hash);
    if (!isOpen || group.ownerHash !== ownerHash) return undefined;
    const body = `${escapeHtml(displayNameOf(requester))} asks to join`;
    return {
      ...groupContentNotice(group, body, GroupNotificationAction.MEMBERS),
      metadata: request,
    };
  });
}

/** A later request of the same person notifies the owner again. */
export function settleRequest(school: School, group: SchoolGroup, requesterHash: string): void {
  requests(school).delete(JSON.stringify(metadataOf(group, requesterHash)));
}
