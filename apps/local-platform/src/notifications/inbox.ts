import type { Notification } from '#generated/notification';
import type { Person, School } from '../school.ts';
import { isNotificationInUse } from './is-notification-in-use.ts';
import { leadsSomewhere } from './leads-somewhere.ts';
import { notificationsOf } from './notify.ts';
import { pastNotifications } from './past-notifications.ts';

/**
 * Returns all notifications of a person, the newest first: those since the start of the platform,
 * and then the seeded ones.
 */
export function inboxOf(school: School, person: Person): readonly Notification[] {
  return [...notificationsOf(school, person.hash), ...pastNotifications(school).of(person)].filter(
    one => isNotificationInUse(school, one) && leadsSomewhere(school, person, one),
  );
}

export const unviewedNotificationsOf = (school: School, person: Person): Notification[] =>
  inboxOf(school, person).filter(({ read, viewed }) => !read && !viewed);
