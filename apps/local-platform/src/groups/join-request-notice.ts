import { GroupNotificationAction } from '#domain/group/group-constants.ts';
import { escapeHtml } from '../escape-html.ts';
import { notificationsOf, notify } from '../notifications/notify.ts';
import { accountSwitched, personArchived } from '../people/people-events.ts';
import { displayNameOf } from '../people/person-view.ts';
import { mayWork } from '../region.ts';
import { actorOf } from '../roles/actor-of.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { groupContentNotice } from './group-content-notice.ts';
import { findRankAfterJoin, hasGroupRight } from './group-access.ts';
import { groupHandedOver, groups, rankOf, setRank } from './groups.ts';
import type { SchoolGroup } from './school-group.ts';

/** The latest unanswered request of each person to each group, by the JSON text of its metadata. */
const requests = schoolData(() => new Map<string, object>());

const metadataOf = ({ hash: groupHash }: SchoolGroup, requesterHash: string) => ({
  groupHash,
  requesterHash,
});

/** The owner answers requests. If their account is closed, all who manage the group's members do. */
function answeringPeople(school: School, group: SchoolGroup): Person[] {
  const active = [...school.people.values()].filter(mayWork);
  const owner = active.find(({ hash }) => hash === group.ownerHash);
  return owner
    ? [owner]
    : active.filter(one => hasGroupRight(actorOf(school, one), group, 'manageMembers'));
}

/** Notifies only once, even if the request is withdrawn and repeated before anybody has seen it. */
export function announceRequest(school: School, group: SchoolGroup, requester: Person): void {
  const request = metadataOf(group, requester.hash);
  const key = JSON.stringify(request);
  const people = answeringPeople(school, group);
  const isInformed = ({ hash }: Person) =>
    notificationsOf(school, hash).some(one => !one.viewed && one.metadata === key);
  if (people.every(isInformed)) return;
  requests(school).set(key, request);
  notify(school, people, () => {
    // The office may have moved the person to the school meanwhile.
    const person = school.people.get(requester.hash);
    const isWaiting = !!person && rankOf(group, person) === 'PENDING';
    const isLatest = requests(school).get(key) === request;
    if (!isWaiting || !isLatest || !groups(school).has(group.hash)) return undefined;
    const body = `${escapeHtml(displayNameOf(person))} asks to join`;
    return {
      ...groupContentNotice(group, body, GroupNotificationAction.MEMBERS),
      metadata: request,
    };
  });
}

/** A later request of the same person is announced again. */
export function settleRequest(school: School, group: SchoolGroup, requesterHash: string): void {
  requests(school).delete(JSON.stringify(metadataOf(group, requesterHash)));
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

/** For the groups of an owner who can't answer any more, or can again. */
function passOnRequestsOf(school: School, { hash }: Person): void {
  for (const group of groups(school).values()) {
    if (group.ownerHash === hash) passOnRequests(school, group);
  }
}

groupHandedOver.on(passOnRequests);
accountSwitched.on(passOnRequestsOf);
personArchived.on((school, person) => {
  for (const { pending } of groups(school).values()) pending.delete(person.hash);
  passOnRequestsOf(school, person);
});

/** Admits those who asked to join before the group became public. */
export function admitWaiting(school: School, group: SchoolGroup): void {
  for (const requester of waiting(school, group)) {
    if (findRankAfterJoin(actorOf(school, requester), group) === 'MEMBER') {
      setRank(school, group, requester.hash, 'MEMBER');
    }
  }
}
