import { Code, ConnectError } from '@connectrpc/connect';
import { EventStatus } from '#domain/event/event-status.ts';
import { hasEventEnded } from '#domain/event/event-time.ts';
import { NotificationType } from '#domain/notification/notification-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { Event } from '#generated/services/event';
import { PostManager } from '#generated/services/post_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { requireEditable } from '../content/content-rights.ts';
import { plainText } from '../content/plain-text.ts';
import { escapeHtml } from '../escape-html.ts';
import { notify } from '../notifications/notify.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { actorOf } from '../roles/actor-of.ts';
import { ANSWERS, hasStatus, isGoing, ticketCountOf } from './attendance.ts';
import { timesOf } from './event-data.ts';
import { countGuests, guestsOf } from './event-guests.ts';
import { eventKind } from './event-kind.ts';
import { managersOf } from './event-managers.ts';
import { eventPersonView, peopleOf } from './event-person-view.ts';
import { requireEvent, requireManagedEvent } from './event-rights.ts';
import { changeEvent } from './event-series.ts';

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
    changeEvent(school, content, { ...content.data.info, cancelled: true });
    return {};
  },

  getInvitedPeople({ contextHash }, context) {
    const { actor, event } = requireManagedEvent(school, context, contextHash);
    const invited = peopleOf(actor, event, ({ isInvited }) => !!isInvited);
    return { people: invited.map(one => eventPersonView(actor, one)) };
  },

  /** Existing answers stay, and nobody is notified twice. */
  invitePeople({ contextHash, personHash }, context) {
    const { event } = requireManagedEvent(school, context, contextHash);
    const isNew = (hash: string) => !event.people.get(hash)?.isInvited;
    const invited = [...new Set(personHash)].filter(isNew).flatMap(hash => {
      const person = visiblePerson(school, callerOf(context), hash);
      return person && !person.isArchived ? person : [];
    });
    for (const { hash } of invited) {
      event.people.set(hash, { ...event.people.get(hash), isInvited: true });
    }
    notify(school, invited, {
      notificationType: NotificationType.EVENT_INVITE,
      title: 'You are invited',
      body: escapeHtml(plainText(event.info.title)),
      action: { case: 'actionOpenContent', value: { contentContextHash: contextHash } },
    });
    return {};
  },

  removePeopleFromEvent({ contextHash, personHash }, context) {
    const { event } = requireManagedEvent(school, context, contextHash);
    for (const hash of personHash) event.people.delete(hash);
    return {};
  },

  getEventManagementInfo(request, context) {
    const { event, contextHash } = requireManagedEvent(school, context, request.contextHash);
    const countOf = (status: EventStatus) =>
      countGuests(school, event, one => hasStatus(one, status));
    const holders = guestsOf(school, event, ({ ticket }) => !!ticket);
    return {
      inviteCount: countOf(EventStatus.INVITED),
      goingCount: countGuests(school, event, isGoing),
      ticketCount: holders.reduce((sum, { attendance }) => sum + ticketCountOf(attendance), 0),
      checkinCount: countOf(EventStatus.CHECKED_IN),
      checkoutCount: countOf(EventStatus.CHECKED_OUT),
      managerCount: managersOf(school, contextHash).length,
      responsesCount: countGuests(school, event, one => !!one.answer),
      notCheckedInCount: countOf(EventStatus.NOT_CHECKED_IN),
    };
  },
}));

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
      const isAnswer = ANSWERS.includes(status as EventStatus) || status === EventStatus.NONE;
      if (!isAnswer) throw new ConnectError('This is no answer', Code.InvalidArgument);
      if (info.cancelled) return refuse('This event was cancelled.');
      if (!info.allowGoing) return refuse('This event takes no answers.');
      if (hasEventEnded(start, end, clock.now())) return refuse('This event is over.');
      const answer = status === EventStatus.NONE ? undefined : (status as EventStatus);
      people.set(actor.person.hash, { ...people.get(actor.person.hash), answer });
      return {};
    },
  }),
);
