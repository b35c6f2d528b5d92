/*
 * Checks people and their guests in and out of events, and tells who may do so for others. An
 * attempt leads from its reason to one event or day through `eventOf`, then through the refusals,
 * and only then changes the attendance in that event's `people` map. The returned list holds the
 * reasons for a refusal, and an empty list means that the attempt succeeded. Check-out relies on
 * the times that check-in has set.
 */
import { CheckinReasonType } from '#domain/checkin/checkin-rules.ts';
import { isEventHappening } from '#domain/event/event-time.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import type { RestrictionCode } from '#domain/restriction/restriction-error.ts';
import type { CheckinReason } from '#generated/checkin';
import type { EventInfo } from '#generated/event';
import { type Attempt, defineReasonKeeper } from '../checkin/check-in.ts';
import { clock } from '../clock.ts';
import { contentStore, occurrencesOf, placementsOf } from '../content/content-store.ts';
import { maySee } from '../content/may-see.ts';
import type { Content } from '../content/placement.ts';
import { plainText } from '../content/plain-text.ts';
import { award } from '../points/ledger.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import type { Attendance, Guest } from './attendance.ts';
import { type EventData, timesOf } from './event-data.ts';
import { eventKind } from './event-kind.ts';
import { mayManageEvent } from './event-managers.ts';

/**
 * Every event has its own check-in reason, for checking in and out. That of a series counts for the
 * day that is on.
 */
function eventOf(school: School, { id }: CheckinReason): Content<EventData> {
  // The `!` below relies on an event with this reason ID being in the store.
  const contents = [...contentStore(school).contents.values()];
  const event = contents.find(
    (one): one is Content<EventData> => eventKind.is(one) && one.data.info.eventReasonId === id,
  )!;
  const days = placementsOf(school, event)
    .flatMap(one => occurrencesOf(school, one))
    .filter(({ state }) => state === 'live')
    .map(({ content }) => content as Content<EventData>);
  const current = days.filter(one => isOpen(one));
  // An open day that takes place comes first, then an open day that was cancelled, then the first
  // live day, and finally the event itself. If Monday is over and Tuesday is on, Tuesday is taken.
  // If the only open day is cancelled, it is still chosen, so that `checkIn` can answer
  // EVENT_CANCELLED.
  return current.find(({ data }) => !data.info.cancelled) ?? current[0] ?? days[0] ?? event;
}

function isOpen({ data }: Content<EventData>): boolean {
  const { start, end } = timesOf(data.info);
  return isEventHappening(start, end, clock.now());
}

const normalize = (code = '') => code.trim().toLowerCase();
/**
 * Case and outer spaces don't matter: " AbC " matches "abc". An event without a code matches
 * nothing, not even an empty entry.
 */
const isCodeOf = ({ eventCode }: EventInfo, code: string | undefined) =>
  !!eventCode && normalize(code) === normalize(eventCode);

/**
 * People who check themselves in need the code or the QR code, and must be able to see the event.
 */
function selfRefusals(school: School, content: Content<EventData>, attempt: Attempt) {
  const { info } = content.data;
  const actor = actorOf(school, attempt.person);
  // One live placement that the person may see is enough, even if others are hidden from them.
  const isVisible = placementsOf(school, content).some(
    one => one.state === 'live' && maySee(actor, one),
  );
  const refusals: RestrictionCode[] = [];
  // The code is only judged once the event is visible and open, so there is at most one refusal.
  if (!isVisible || !isOpen(content)) refusals.push('EVENT_NOT_OPEN');
  else if (!attempt.bypassCode && !isCodeOf(info, attempt.code)) refusals.push('WRONG_CODE');
  return refusals;
}

/**
 * Returns the guest objects of the ticket itself, not copies, so setting a time on them changes
 * the stored ticket. IDs that aren't on this person's ticket are ignored.
 */
const chosenGuests = ({ ticket }: Attendance, { guests = [] }: Attempt): Guest[] =>
  ticket?.guests.filter(({ id }) => guests.includes(id)) ?? [];

function checkIn(school: School, attempt: Attempt): RestrictionCode[] {
  const { reason, person, bypassMultiCheck = false } = attempt;
  const content = eventOf(school, reason);
  const { info, people } = content.data;
  if (info.cancelled) return ['EVENT_CANCELLED'];
  // An attempt without a code skips the rules for visibility, opening times and code. An empty
  // code still counts as one.
  const refusals = attempt.code === undefined ? [] : selfRefusals(school, content, attempt);
  if (refusals.length) return refusals;

  // A new entry is only stored at the end. A refusal thus leaves no empty entry, which would open
  // the event to that person through `isOpenTo`.
  const attendance = people.get(person.hash) ?? {};
  if (info.hasTickets && !attendance.ticket) return ['NO_TICKET'];
  // These keep the values from before the attempt, which the test for points below depends on.
  const { checkedInAt, checkedOutAt } = attendance;
  const isInside = !!checkedInAt && !checkedOutAt;
  // Somebody who left may return unless the event allows a single check-in, and `bypassMultiCheck`
  // lifts that limit. Somebody who is inside can't enter again, whatever the flag says.
  const mayEnter = !isInside && (!checkedOutAt || !info.singleCheckIn || bypassMultiCheck);
  // Guests can come later than the person with the ticket.
  const guests = chosenGuests(attendance, attempt).filter(one => !one.checkedInAt);
  // With a guest who is still to come, the attempt goes on although the person can't enter, and
  // only the guest gets a time.
  if (!mayEnter && !guests.length) return [isInside ? 'ALREADY_INSIDE' : 'ALREADY_ATTENDED'];

  const now = clock.now();
  for (const guest of guests) guest.checkedInAt = now;
  // Clearing the check-out time is what makes a returning person count as inside again.
  if (mayEnter) Object.assign(attendance, { checkedInAt: now, checkedOutAt: undefined });
  people.set(person.hash, attendance);
  // Returning after a check-out gives no further points.
  if (!checkedInAt) attendance.pointsSource = awardPoints(school, content, attempt);
  return [];
}

/** Returns the source of the points, for taking them back. */
function awardPoints(school: School, content: Content<EventData>, { person, by }: Attempt): string {
  const { info } = content.data;
  // The source is the same for each attempt of this person at this event. On a day of a series it
  // contains the hash of that day.
  const source = `event:${content.hash}:${person.hash}`;
  award(school, {
    personHash: person.hash,
    type: PointsHistoryType.EVENT_CHECKIN,
    points: info.points,
    reason: plainText(info.title),
    issuedBy: by.hash,
    source,
  });
  return source;
}

function checkOut(school: School, attempt: Attempt): RestrictionCode[] {
  const attendance = eventOf(school, attempt.reason).data.people.get(attempt.person.hash) ?? {};
  const isInside = !!attendance.checkedInAt && !attendance.checkedOutAt;
  // When people check themselves out, their guests are checked out too.
  const guests = attempt.guests
    ? chosenGuests(attendance, attempt)
    : (attendance.ticket?.guests ?? []);
  // Guests who never came or have already left keep their times.
  const leaving = guests.filter(one => one.checkedInAt && !one.checkedOutAt);
  if (!isInside && !leaving.length) return ['NOT_CHECKED_IN'];
  // A person who left earlier can still check out a guest, and their own check-out time then stays
  // as it was.
  for (const one of isInside ? [attendance, ...leaving] : leaving) one.checkedOutAt = clock.now();
  return [];
}

// Runs when the module is loaded, so check-ins for events depend on it being imported.
defineReasonKeeper(CheckinReasonType.EVENT, {
  checkIn,
  checkOut,
  mayCheckPeopleIn: (school, reason, caller) =>
    mayManageEvent(actorOf(school, caller), eventOf(school, reason)),
});
