/*
 * Tells the people around a pass about its changes. `announce` looks up the kind of change in a
 * table, resolves the roles in it to people, and sends a real-time event with the pass as it is
 * now. Kinds that also notify hand over a function instead of a finished text. Whenever that
 * function runs, it reads the pass again and returns nothing if the news no longer holds. Callers
 * therefore have to change the pass first and announce afterwards.
 */
import { format } from 'date-fns/format';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { HallPassNotice } from '#domain/hall-pass/hall-pass-notice.ts';
import { HallPassStatus } from '#domain/hall-pass/hall-pass-status.ts';
import type { NotificationType } from '#domain/notification/notification-type.ts';
import type { RealtimeEventType } from '#domain/notification/realtime-event-type.ts';
import type { PersonViewMinimal } from '#generated/person';
import { clock } from '../clock.ts';
import { escapeHtml } from '../escape-html.ts';
import { notify, sendRealtimeEvent, storeNotification } from '../notifications/notify.ts';
import type { School } from '../school.ts';
import { type StoredPass, hallPasses, isTakenBack } from './hall-passes.ts';
import { currentPass } from './pass-view.ts';

/**
 * Roles rather than people, because one person can fill several: a student who creates a pass
 * without a teacher is student, author and creator. The author is the named teacher, if there is
 * one.
 */
type Party = 'student' | 'author' | 'creator';

interface Announcement {
  readonly event: RealtimeEventType;
  /**
   * Used for the real-time event and for the notification.
   */
  readonly title: string;
  /** The people whose open pages receive the event. */
  readonly to: readonly Party[];
  /** The people who also receive a notification, except for the one who acted. */
  readonly notified?: readonly [NotificationType, ...Party[]];
}

const ICON = { iconUrl: 'sl-hallpass-menu', iconColor: 'b3376b' };
const EVERYONE = ['student', 'author', 'creator'] as const;

/**
 * `satisfies` checks each entry but keeps the exact keys, so `announce` accepts no other kind of
 * change. An entry without `notified` sends just the event. The event and the notification type
 * may differ: a lapsed request shares its event with a withdrawn one, but notifies the creator
 * that it expired.
 */
const ANNOUNCEMENTS = {
  granted: {
    event: 'HALL_PASS_GRANTED',
    title: 'Hall pass granted',
    to: ['student'],
    notified: ['HALL_PASS_GRANTED', 'student'],
  },
  named: {
    event: 'HALL_PASS_NOTIFY',
    title: 'Hall pass created',
    to: ['author'],
    notified: ['HALL_PASS_NOTIFY', 'author'],
  },
  requested: {
    event: 'HALL_PASS_APPROVAL_REQUEST',
    title: 'Hall pass request',
    to: ['author'],
    notified: ['HALL_PASS_APPROVAL_REQUEST', 'author'],
  },
  approved: {
    event: 'HALL_PASS_APPROVED',
    title: 'Hall pass approved',
    to: EVERYONE,
    notified: ['HALL_PASS_APPROVED', 'student', 'creator'],
  },
  denied: {
    event: 'HALL_PASS_DENIED',
    title: 'Hall pass denied',
    to: EVERYONE,
    notified: ['HALL_PASS_DENIED', 'creator'],
  },
  withdrawn: {
    event: 'HALL_PASS_APPROVAL_CANCEL',
    title: 'Hall pass request cancelled',
    to: EVERYONE,
    notified: ['HALL_PASS_APPROVAL_CANCEL', 'author'],
  },
  lapsed: {
    event: 'HALL_PASS_APPROVAL_CANCEL',
    title: 'Request for a hall pass has timed out',
    to: EVERYONE,
    notified: ['HALL_PASS_APPROVAL_EXPIRED', 'creator'],
  },
  restricted: {
    event: 'HALL_PASS_DENIED',
    title: 'Hall pass denied',
    to: EVERYONE,
    notified: ['HALL_PASS_DENIED', 'student', 'creator'],
  },
  started: { event: 'HALL_PASS_ACTIVE', title: 'Hall pass started', to: EVERYONE },
  corrected: { event: 'HALL_PASS_ACTIVE', title: 'Hall pass corrected', to: EVERYONE },
  ended: { event: 'HALL_PASS_ENDED', title: 'Hall pass ended', to: EVERYONE },
} satisfies Record<string, Announcement>;

/** Sends the real-time event and the notifications about a change of a pass. */
export function announce(
  school: School,
  pass: StoredPass,
  what: keyof typeof ANNOUNCEMENTS,
  actorHash = '',
): void {
  // The wider type is needed to read `notified`, which some entries lack.
  const { event, title, to, notified }: Announcement = ANNOUNCEMENTS[what];
  const hallPass = toNotice(school, pass);
  const hashes = {
    student: hallPass.issuedTo.hash,
    author: hallPass.issuedBy.hash,
    creator: pass.creatorHash ?? '',
  };
  const payload = { title, notification: { metadata: { hallPass } } };
  // This also reaches the person who acted, so that their own open pages follow the change.
  sendRealtimeEvent(
    school,
    to.map(party => hashes[party]),
    event,
    payload,
  );
  if (!notified) return;

  const [notificationType, ...parties] = notified;
  // Kept outside of `describe`, so that a late text still compares the start with the moment of
  // the change. A pass granted at 9:00 for 13:00 mentions its start even if the text is built at
  // 13:05.
  const announcedAt = clock.now();
  const describe = () => {
    // Read again on purpose: the copy above shows the pass at the time of the event, and its note
    // or times may have changed since.
    const hallPass = toNotice(school, pass);
    const start = fromDateTime(pass.startDateTime!);
    // Without the time of a later start, the student would leave the class at once. Phones cut off
    // the end.
    const time = start > announcedAt && format(start, 'EEE, MMM d, h:mm a');
    const summary = `${hallPass.issuedTo.name}: ${hallPass.passName}`;
    // Joins the start, the summary and the note with full stops. A start that isn't later and an
    // empty note drop out.
    const body = escapeHtml([time, summary, hallPass.noteToRequester].filter(Boolean).join('. '));
    return { notificationType, title, body, metadata: { hallPass }, ...ICON };
  };
  // A student who creates their own pass is also the one who acted, so "granted" notifies nobody
  // then.
  const people = parties.map(party => hashes[party]).filter(hash => hash !== actorHash);
  const notice = () => (isTrue(school, pass, what) ? describe() : undefined);
  notify(school, people, notice);
  // The requester can open the waiting dialog again through this notification.
  if (what === 'requested' && !pass.isKiosk) storeNotification(school, hashes.creator, notice);
}

/** Whether a notification still says the truth about the pass. */
function isTrue(school: School, pass: StoredPass, what: keyof typeof ANNOUNCEMENTS): boolean {
  // The pass was deleted with its request.
  if (what === 'withdrawn') return true;
  // Compares by identity. This works because changes are written into the stored object and never
  // replace it in the list.
  if (isTakenBack(pass) || !hallPasses(school).passes.includes(pass)) return false;
  // It was granted or approved, and may not start now.
  if (pass.deniedByError) return what === 'restricted';
  // Opening an answered request would ask for an answer again, or say that it has expired.
  return what !== 'requested' || (!pass.approvalDate && !pass.deniedByPerson);
}

function toNotice(school: School, stored: StoredPass): HallPassNotice {
  const pass = currentPass(school, stored);
  const named = (view: PersonViewMinimal) => ({ hash: view.personHash, name: view.displayName });
  // An open request counts down to its deadline, an approved pass to the time at which it is due.
  // For a request at 10:00 for 15 minutes with a deadline at 10:02, the end is 10:02 at first and
  // 10:15 once it is approved.
  const deadline = pass.approvalDate ? undefined : pass.requestDeadline;
  const end = deadline ?? fromDateTime(pass.expiredDateTime!);
  return {
    id: pass.id,
    passName: pass.typeInfo?.name ?? '',
    endDateIsoString: end.toISOString(),
    issuedTo: named(pass.recipientPersonView!),
    issuedBy: named(pass.authorPersonView!),
    requestedBy: pass.requestedByPersonView && named(pass.requestedByPersonView),
    note: pass.note,
    noteToRequester: pass.deniedByReason || pass.noteToRequester,
    isTimedOut: pass.status === HallPassStatus.EXPIRED,
  };
}
