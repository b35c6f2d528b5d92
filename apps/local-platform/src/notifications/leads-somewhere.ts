/*
 * Decides for a notification whether its target still opens for this person, by testing the
 * content, the right or the group that its action names. `notify` asks this after storing and
 * skips the push when the answer is false.
 */
import { Permission } from '#domain/role/permission.ts';
import type { Notification } from '#generated/notification';
import { findLive } from '../content/may-see.ts';
import { hasGroupRight } from '../groups/group-access.ts';
import { groups } from '../groups/groups.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';

/** Whether the person can open the page to which the notification leads. */
export function leadsSomewhere(school: School, person: Person, { action }: Notification): boolean {
  switch (action.case) {
    case 'actionOpenContent':
      return !!findLive(actorOf(school, person), action.value.contentContextHash);
    case 'actionOpenChallengeResponse':
      return !!findLive(actorOf(school, person), action.value.responseContextHash);
    case 'actionReportedContent':
      return actorOf(school, person).has(Permission.MODERATION_GET_REPORT_NOTIFICATIONS);
    case 'actionGroupContent': {
      // A group that no longer exists counts as closed, whatever the person's rights.
      const group = groups(school).get(action.value.groupHash);
      return !!group && hasGroupRight(actorOf(school, person), group, 'seeContent');
    }
    // An alert, or a notification without an action, has nothing to look up and passes.
    default:
      return true;
  }
}
