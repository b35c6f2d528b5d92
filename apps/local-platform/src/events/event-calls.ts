/*
 * Serves the calls with which managers run an event, and the one with which a person answers it. A
 * call first resolves the caller and checks the rights, and only then reads or changes anything.
 * Invitations, removals, answers and totals all meet in the event's `people` map, which holds one
 * attendance entry per person hash and is changed in place.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { EventStatus } from '#domain/event/event-status.ts';
import { hasEventEnded } from '#domain/event/event-time.ts';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { Event } from '#generated/services/event';
import { PostManager } from '#generated/services/post_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { requireEditable } from '../content/content-rights.ts';
import { placementsOf } from '../content/content-store.ts';
import { withdrawEmail } from '../content/email-content.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { revoke } from '../points/ledger.ts';
import { actorOf } from '../roles/actor-of.ts';
import { ANSWERS, hasStatus, isGoing, ticketCountOf } from './attendance.ts';
import { timesOf } from './event-data.ts';
import { countGuests, guestsOf } from './event-guests.ts';
import { invite } from './event-invitations.ts';
import { eventKind } from './event-kind.ts';
import { managersOf } from './event-managers.ts';
import { eventPersonView, peopleOf } from './event-person-view.ts';
import { requireEvent, requireManagedEvent } from './event-rights.ts';
import { cancelEvent } from './event-series.ts';

/** Most rights depend on the event, so the calls check them. */
const access = {
  cancelEvent: 'signed in',
  getInvitedPeople: 'signed in',
  invitePeople: 'signed in',
  removePeopleFromEvent: 'signed in',
  getEventManagementInfo: 'signed in',
} as const;

export const eventCalls = platformService(Event, access, school => ({
  cancelEvent({ contentHash }, context) {
    const actor = actorOf(school, callerOf(context));
    const content = requireEditable(actor, contentHash, eventKind);
    // A method's name is not in scope in its own body, so this calls the imported function and not
    // itself.
    cancelEvent(school, content);
    placementsOf(school, content).forEach(withdrawEmail);
    return {};
  },

  getInvitedPeople({ contextHash }, context) {
    const { actor, event } = requireManagedEvent(school, context, contextHash);
    // The map also has entries of people who only answered or hold a ticket, so the invitation
    // time decides.
    const invited = peopleOf(actor, event, ({ invitedAt }) => !!invitedAt);
    return { people: invited.map(one => eventPersonView(actor, one)) };
  },

  invitePeople({ contextHash, personHash }, context) {
    const { event, placement } = requireManagedEvent(school, context, contextHash);
    // Somebody who answered without being invited has an entry but no `invitedAt`, and so still
    // counts as new.
    const isNew = (hash: string) => !event.people.get(hash)?.invitedAt;
    // The set drops repeated hashes, and people who were invited before are skipped, so nobody is
    // notified twice. With a, a and b, where b is already invited, only a remains. People whom the
    // caller can't see and archived people are left out without an error.
    const invited = [...new Set(personHash)].filter(isNew).flatMap(hash => {
      const person = visiblePerson(school, callerOf(context), hash);
      return person && !person.isArchived ? person : [];
    });
    invite(school, placement, invited);
    return {};
  },

  removePeopleFromEvent({ contextHash, personHash }, context) {
    const { people } = requireManagedEvent(school, context, contextHash).event;
    for (const hash of personHash) {
      // Somebody who is removed wasn't there.
      revoke(school, people.get(hash)?.pointsSource);
      // This has to follow `revoke`, as the entry holds the source of the points. It also drops
      // `invitedAt`, so an invitation that is still waiting finds no match and isn't sent.
      people.delete(hash);
    }
    return {};
  },

  getEventManagementInfo({ contextHash }, context) {
    const { event, placement } = requireManagedEvent(school, context, contextHash);
    const countOf = (status: EventStatus) =>
      countGuests(school, event, one => hasStatus(one, status));
    // The people themselves are needed here, not just their number, because one of them can stand
    // for several tickets.
    const holders = guestsOf(school, event, ({ ticket }) => !!ticket);
    return {
      inviteCount: countOf(EventStatus.INVITED),
      goingCount: countGuests(school, event, isGoing),
      ticketCount: holders.reduce((sum, { attendance }) => sum + ticketCountOf(attendance), 0),
      checkinCount: countOf(EventStatus.CHECKED_IN),
      checkoutCount: countOf(EventStatus.CHECKED_OUT),
      managerCount: managersOf(school, placement.contextHash).length,
      responsesCount: countGuests(school, event, one => !!one.answer),
      notCheckedInCount: countOf(EventStatus.NOT_CHECKED_IN),
    };
  },
}));

/**
 * A refusal is an ordinary answer with an error status, while a status that is no answer at all
 * makes the call throw.
 */
const refuse = (errorMessage: string) => ({ status: StatusCode.ERROR, errorMessage });

export const answerCalls = platformService(
  PostManager,
  { checkInToEvent: [Permission.CONTENT_COMMENTS_VIEW] },
  school => ({
    /** Stores the person's answer, despite its name. Checking in uses the event's reason. */
    checkInToEvent({ contextHash, status }, context) {
      const actor = actorOf(school, callerOf(context));
      const { info, people } = requireEvent(actor, contextHash).content.data;
      const { start, end } = timesOf(info);
      // NONE is accepted besides the real answers because it takes an earlier answer back.
      const isAnswer = ANSWERS.includes(status as EventStatus) || status === EventStatus.NONE;
      if (!isAnswer) throw new ConnectError('This is no answer', Code.InvalidArgument);
      if (info.cancelled) return refuse('This event was cancelled.');
      if (!info.allowGoing) return refuse('This event takes no answers.');
      if (hasEventEnded(start, end, clock.now())) return refuse('This event is over.');
      // Stored as undefined, a withdrawn answer no longer adds to `responsesCount`. The entry
      // itself stays in the map.
      const answer = status === EventStatus.NONE ? undefined : (status as EventStatus);
      // Spreading the old entry keeps the invitation, ticket and check-in times. Without an entry,
      // the spread adds nothing and a new one starts with the answer alone.
      people.set(actor.person.hash, { ...people.get(actor.person.hash), answer });
      return {};
    },
  }),
);
