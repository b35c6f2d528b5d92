import type { Notification } from '#generated/notification';
import type { Person, School } from '../school.ts';
import { isNotificationInUse } from './is-notification-in-use.ts';
import { notificationsOf } from './notify.ts';
import { pastNotifications } from './past-notifications.ts';

/** All that a person finds in their list, the newest first: what was sent since the start, then the seed. */
export const inboxOf = (school: School, person: Person): readonly Notification[] =>
  [...notificationsOf(school, person.hash), ...pastNotifications(school).of(person)].filter(one =>
    isNotificationInUse(school, one),
  );

export const unviewedNotificationsOf = (school: School, person: Person): Notification[] =>
  inboxOf(school, person).filter(({ read, viewed }) => !read && !viewed);
