import { type MessageInitShape, create, toBinary } from '@bufbuild/protobuf';
import { base64Encode } from '@bufbuild/protobuf/wire';
import type { NotificationType } from '#domain/notification/notification-type.ts';
import type { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';
import { type Notification, NotificationSchema } from '#generated/notification';
import { clock } from '../clock.ts';
import { toPlainText } from '../escape-html.ts';
import { documents } from '../hosted/documents.ts';
import { isMember } from '../region.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { isNotificationInUse } from './is-notification-in-use.ts';
import { isReachable } from './is-reachable.ts';
import { leadsSomewhere } from './leads-somewhere.ts';
import { PRESENCE, pushMessagesOf, realtimeEventsOf } from './notice-paths.ts';

/**
 * People or their hashes. Archived and unknown people are skipped, and nobody is notified twice.
 */
type Recipients = readonly (Person | string)[];

type NotificationInit = Exclude<MessageInitShape<typeof NotificationSchema>, Notification>;

/** `title` and `body` are HTML, so escape names and typed texts with `escapeHtml`. */
export interface NotificationContent extends Omit<
  NotificationInit,
  'notificationId' | 'notificationType' | 'metadata'
> {
  readonly notificationType?: NotificationType;
  /** Stored as JSON text. */
  readonly metadata?: object;
}

/**
 * A notification about a record is a function, which describes the record as it is now. While it
 * returns undefined, the notification isn't listed: its record was deleted, blocked or taken back.
 */
type Notice = NotificationContent | (() => NotificationContent | undefined);

const contentOf = (notice: Notice) => (typeof notice === 'function' ? notice() : notice);

interface PushMessage {
  /**
   * The notification that the system shows. Without it, the open page receives the message
   * silently.
   */
  readonly notification?: { readonly title: string; readonly body: string };
  readonly data: Readonly<Record<string, string>>;
}

interface StoredNotification {
  readonly notification: Notification;
  readonly notice: Notice;
}

const inboxes = schoolData(() => ({
  lastId: 0,
  byPerson: new Map<string, StoredNotification[]>(),
}));

/**
 * Returns a person's notifications in this school, the newest first. Marking one changes it in
 * place.
 */
export const notificationsOf = (school: School, personHash: string): readonly Notification[] =>
  (inboxes(school).byPerson.get(personHash) ?? []).flatMap(({ notification, notice }) => {
    const content = contentOf(notice);
    if (!content) return [];
    const { notificationId, timestamp, read, viewed } = notification;
    const kept = { notificationId, timestamp, read, viewed };
    return Object.assign(notification, toMessage(content), kept);
  });

/**
 * Stores a notification for each person, and pushes it to people who have the application open.
 * Does nothing if its module is off.
 */
export function notify(school: School, people: Recipients, notice: Notice): void {
  const content = contentOf(notice);
  if (!content || !isNotificationInUse(school, content)) return;
  for (const hash of hashesOf(school, people)) {
    // Describing the record again for each of thousands of people would take a second.
    const notification = store(school, hash, notice, content);
    // The bell hides what the person can't open, so it mustn't be pushed either.
    if (!leadsSomewhere(school, school.people.get(hash)!, notification)) continue;
    push(school, [hash], {
      notification: {
        title: toPlainText(notification.title),
        body: toPlainText(notification.body),
      },
      data: { notificationMessageB64: base64Encode(toBinary(NotificationSchema, notification)) },
    });
  }
}

/**
 * Stores a notification without pushing it, for seed data. Add the oldest first, with `timestamp`,
 * `read` and `viewed`.
 */
export const storeNotification = (
  school: School,
  personHash: string,
  notice: Notice,
): Notification => store(school, personHash, notice, contentOf(notice) ?? {});

function store(
  school: School,
  personHash: string,
  notice: Notice,
  content: NotificationContent,
): Notification {
  const { byPerson } = inboxes(school);
  const notification = toMessage(content);
  notification.notificationId = `${school.id}-${++inboxes(school).lastId}`;
  byPerson.set(personHash, [{ notification, notice }, ...(byPerson.get(personHash) ?? [])]);
  return notification;
}

const toMessage = ({ metadata, ...content }: NotificationContent): Notification =>
  create(NotificationSchema, {
    timestamp: BigInt(clock.now().getTime()),
    display: { case: 'displayBasic', value: {} },
    ...content,
    metadata: metadata ? JSON.stringify(metadata) : '',
  });

/** Sends a push message to people who have the application open. It isn't stored for others. */
export function push(school: School, people: Recipients, message: PushMessage): void {
  const store = documents(school.region);
  const { data } = message;
  for (const hash of hashesOf(school, people)) {
    if (!store.has(PRESENCE, hash) || !isReachable(school, hash, 'live data')) continue;
    const wanted = isReachable(school, hash, 'push') ? message : { data };
    store.addNotice(pushMessagesOf(hash), wanted, school);
  }
}

/**
 * Sends an event to the pages that currently listen for these people. The payload is sent as JSON,
 * so it can't contain a `bigint`.
 */
export function sendRealtimeEvent(
  school: School,
  people: Recipients,
  type: RealtimeEventType,
  payload: Readonly<Record<string, unknown>>,
): void {
  const event = JSON.parse(JSON.stringify({ type, payload })) as object;
  for (const hash of hashesOf(school, people)) {
    documents(school.region).addNotice(realtimeEventsOf(hash), event, school);
  }
}

function hashesOf(school: School, people: Recipients): string[] {
  const hashes = new Set(people.map(person => (typeof person === 'string' ? person : person.hash)));
  return [...hashes].filter(hash => isMember(school, hash));
}
