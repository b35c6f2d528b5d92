import { hasEventEnded } from '#domain/event/event-time.ts';
import { NotificationType } from '#domain/notification/notification-type.ts';
import { clock } from '../clock.ts';
import { occurrencesOf, whenVisible } from '../content/content-store.ts';
import type { Placement } from '../content/placement.ts';
import { plainText } from '../content/plain-text.ts';
import { escapeHtml } from '../escape-html.ts';
import { type NotificationContent, notify } from '../notifications/notify.ts';
import type { Person, School } from '../school.ts';
import { type EventData, timesOf } from './event-data.ts';

/** Existing answers stay. People are notified once, as soon as they can open the event. */
export function invite(
  school: School,
  event: Placement<EventData>,
  invited: readonly Person[],
): void {
  const { people } = event.content.data;
  const invitedAt = clock.now();
  for (const { hash } of invited) people.set(hash, { ...people.get(hash), invitedAt });
  whenVisible(school, event, () => {
    for (const { hash } of invited) {
      notify(school, [hash], () => invitationTo(school, event, hash, invitedAt));
    }
  });
}

/** Returns nothing if the person was removed, or if the event was cancelled or is over. */
function invitationTo(
  school: School,
  invitedTo: Placement<EventData>,
  personHash: string,
  invitedAt: Date,
): NotificationContent | undefined {
  // If the event got further dates since, the person is invited to the first day.
  const [firstDay = invitedTo] = occurrencesOf(school, invitedTo) as Placement<EventData>[];
  const { info, people } = firstDay.content.data;
  const { start, end } = timesOf(info);
  const isInvited = people.get(personHash)?.invitedAt === invitedAt;
  if (!isInvited || info.cancelled || hasEventEnded(start, end, clock.now())) return undefined;
  return {
    notificationType: NotificationType.EVENT_INVITE,
    title: 'You are invited',
    body: escapeHtml(plainText(info.title)),
    action: {
      case: 'actionOpenContent',
      value: { contentContextHash: firstDay.contextHash },
    },
  };
}
