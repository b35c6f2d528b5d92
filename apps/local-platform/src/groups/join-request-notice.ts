import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import type { Notification } from '#generated/notification';
import { escapeHtml } from '../escape-html.ts';
import { notificationsOf, notify, withdrawNotifications } from '../notifications/notify.ts';
import { personArchived } from '../people/people-events.ts';
import { displayNameOf } from '../people/person-view.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { groupContentNotice } from './group-content-notice.ts';
import { findRankAfterJoin, hasGroupRight } from './group-access.ts';
import { groupHandedOver, groups, setRank } from './groups.ts';
import type { SchoolGroup } from './school-group.ts';

const isRequest =
  ({ hash }: SchoolGroup, requesterHash: string) =>
  ({ action, metadata }: Notification) =>
    action.case === 'actionGroupContent' &&
    action.value.groupHash === hash &&
    metadata === JSON.stringify({ requesterHash });

/** The owner answers requests. If they were archived, all who manage the group's members do. */
function answeringPeople(school: School, group: SchoolGroup): Person[] {
  const active = [...school.people.values()].filter(({ isArchived }) => !isArchived);
  const owner = active.find(({ hash }) => hash === group.ownerHash);
  return owner
    ? [owner]
    : active.filter(one => hasGroupRight(actorOf(school, one), group, 'manageMembers'));
}

/**
 * Notifies each person only once, even if the request is withdrawn and repeated before they have
 * seen it.
 */
export function announceRequest(school: School, group: SchoolGroup, requester: Person): void {
  const isSame = isRequest(group, requester.hash);
  const uninformed = answeringPeople(school, group).filter(
    ({ hash }) => !notificationsOf(school, hash).some(one => !one.viewed && isSame(one)),
  );
  const body = `${escapeHtml(displayNameOf(requester))} asks to join`;
  notify(school, uninformed, {
    ...groupContentNotice(group, body, GroupNotificationAction.MEMBERS),
    metadata: { requesterHash: requester.hash },
  });
}

/** A later request of the same person is announced again. */
export function settleRequest(school: School, group: SchoolGroup, requesterHash: string): void {
  const isAnswered = isRequest(group, requesterHash);
  for (const hash of school.people.keys()) {
    if (notificationsOf(school, hash).some(isAnswered)) {
      withdrawNotifications(school, hash, isAnswered);
    }
  }
}

const waiting = ({ people }: School, { pending }: SchoolGroup): Person[] =>
  [...pending].flatMap(hash => people.get(hash) ?? []);

/** Announces the open requests to those who answer them from now on, and to nobody else. */
function passOnRequests(school: School, group: SchoolGroup): void {
  for (const requester of waiting(school, group)) {
    settleRequest(school, group, requester.hash);
    announceRequest(school, group, requester);
  }
}

groupHandedOver.on(passOnRequests);

personArchived.on((school, { hash }) => {
  for (const group of groups(school).values()) {
    if (group.pending.delete(hash)) settleRequest(school, group, hash);
    if (group.ownerHash === hash) passOnRequests(school, group);
  }
});

/** Admits those who asked to join before the group became public. */
export function admitWaiting(school: School, group: SchoolGroup): void {
  for (const requester of waiting(school, group)) {
    if (findRankAfterJoin(actorOf(school, requester), group) !== 'MEMBER') continue;
    setRank(school, group, requester.hash, 'MEMBER');
    settleRequest(school, group, requester.hash);
  }
}
