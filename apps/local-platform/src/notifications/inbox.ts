import { Permission } from '#domain/role/permission.ts';
import type { Notification } from '#generated/notification';
import { findLive } from '../content/may-see.ts';
import { hasGroupRight } from '../groups/group-access.ts';
import { groups } from '../groups/groups.ts';
import { type SchoolActor, actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { isNotificationInUse } from './is-notification-in-use.ts';
import { notificationsOf } from './notify.ts';
import { pastNotifications } from './past-notifications.ts';

/**
 * Returns all notifications of a person, the newest first: those since the start of the platform,
 * and then the seeded ones.
 */
export function inboxOf(school: School, person: Person): readonly Notification[] {
  const actor = actorOf(school, person);
  return [...notificationsOf(school, person.hash), ...pastNotifications(school).of(person)].filter(
    one => isNotificationInUse(school, one) && leadsSomewhere(actor, one),
  );
}

export const unviewedNotificationsOf = (school: School, person: Person): Notification[] =>
  inboxOf(school, person).filter(({ read, viewed }) => !read && !viewed);

/** Whether the person can still open the page to which the notification leads. */
function leadsSomewhere(actor: SchoolActor, { action }: Notification): boolean {
  switch (action.case) {
    case 'actionOpenContent':
      return !!findLive(actor, action.value.contentContextHash);
    case 'actionOpenChallengeResponse':
      return !!findLive(actor, action.value.responseContextHash);
    case 'actionReportedContent':
      return actor.has(Permission.MODERATION_GET_REPORT_NOTIFICATIONS);
    case 'actionGroupContent': {
      const group = groups(actor.school).get(action.value.groupHash);
      return !!group && hasGroupRight(actor, group, 'seeContent');
    }
    default:
      return true;
  }
}
