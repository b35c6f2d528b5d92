/*
 * Lists events for the calendar and for periods, and the people of a single event. Each list of
 * events starts from `eventsFor`, which narrows the caller's feed, and is then sorted by start.
 * The streams wrap such a search in a list source, from which the live list helpers make a stream
 * and its control call. The two plain calls give their whole result in one answer.
 */
import { countsAsGoing } from '#domain/event/event-status.ts';
import { hasEventEnded } from '#domain/event/event-time.ts';
import type { GetEventsRequest } from '#generated/feed_event';
import type { StreamFilter } from '#generated/list_stream';
import { FeedEventManager } from '#generated/services/feed_event_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { cardFacts, toTimestamp } from '../content/card-facts.ts';
import { feedItemView, feedSource } from '../content/content-feed.ts';
import type { Placement } from '../content/placement.ts';
import type { ListSource } from '../lists/list-source.ts';
import { liveList, liveViews } from '../lists/live-list.ts';
import { platformService } from '../platform-service.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { hasStatus, statusOf } from './attendance.ts';
import { type EventData, timesOf } from './event-data.ts';
import { eventKind, shortEventCard } from './event-kind.ts';
import { mayManageEvent } from './event-managers.ts';
import { eventPersonView, peopleOf } from './event-person-view.ts';
import { requireEvent } from './event-rights.ts';

/**
 * Returns the events of these groups. Without groups, returns those of the Sorla and of the
 * person's groups, and those in which they take part.
 */
export function eventsFor(
  school: School,
  caller: Person,
  groupHashes = '',
): Placement<EventData>[] {
  // The groups are judged by the feed's own rule, so a group filter means the same here as in the
  // feed.
  const { find, rules } = feedSource(school);
  const events = find(caller).filter((one): one is Placement<EventData> =>
    eventKind.is(one.content),
  );
  // Taking part means having an entry in `people`, so an invitation is enough. It only counts if
  // no groups were requested.
  return events.filter(
    one =>
      rules!['groupHashes']!(one, groupHashes, caller) ||
      (!groupHashes && one.content.data.people.has(caller.hash)),
  );
}

const startOf = ({ content }: Placement<EventData>) => timesOf(content.data.info).start?.getTime();
/**
 * Events without a start come last. For two of them, Infinity minus Infinity gives NaN, which
 * `sort` treats as equal, so they keep their order.
 */
const byStart = (a: Placement<EventData>, b: Placement<EventData>) =>
  (startOf(a) ?? Infinity) - (startOf(b) ?? Infinity);

/**
 * A missing filter, a missing key and a value of another type all give an empty text, which
 * `eventsFor` takes as no groups.
 */
function textOf(filter: StreamFilter | undefined, key: string): string {
  const wanted = filter?.keyValues[key]?.values;
  return wanted?.case === 'stringValue' ? wanted.value : '';
}

interface CalendarItem {
  readonly placement: Placement<EventData>;
  readonly category: string;
  readonly templateData: { readonly startTimestamp: number };
}

/** The calendar requests all events of a period at once. */
const CALENDAR_BATCH = 250;

/**
 * `find` has already applied the groups, so the rule for `groupHashes` accepts everything. An
 * event without a start is sorted last but carries the timestamp 0.
 */
const calendarSource = (school: School): ListSource<CalendarItem> => ({
  find: (caller, filter) =>
    eventsFor(school, caller, textOf(filter, 'groupHashes'))
      .sort(byStart)
      .map(placement => ({
        placement,
        category: placement.content.data.info.eventCategory,
        templateData: { startTimestamp: startOf(placement) ?? 0 },
      })),
  // The context hash tells two placements of the same event apart, which the content hash
  // couldn't.
  idOf: ({ placement }) => placement.contextHash,
  rules: { groupHashes: () => true },
  batch: CALENDAR_BATCH,
});

/**
 * Everybody who can see an event can see who is going. The times and guests are only for its
 * managers.
 */
const guestSource = (school: School): ListSource<ReturnType<typeof eventPersonView>> => ({
  find(caller, filter) {
    const viewer = actorOf(school, caller);
    // The event is required on behalf of the caller before any of its people are read.
    const { content } = requireEvent(viewer, textOf(filter, 'contextHash'));
    const status = textOf(filter, 'status');
    // Passed on to the view of each person, where it decides about the details meant for managers.
    const isManager = mayManageEvent(viewer, content);
    return peopleOf(viewer, content.data, one => hasStatus(one, status)).map(one =>
      eventPersonView(viewer, one, isManager),
    );
  },
  idOf: ({ personHash }) => personHash,
  rules: { contextHash: () => true, status: () => true },
});

/**
 * A period needs both ends. With only one of them, the events aren't narrowed at all.
 */
const toWindow = ({ startDate, endDate }: GetEventsRequest) =>
  startDate && endDate ? { from: new Date(startDate), until: new Date(endDate) } : undefined;

/**
 * Being signed in is enough because the searches themselves start from what the caller can see.
 */
const access = {
  getCalendarEvents: 'signed in',
  getEvents: 'signed in',
  streamAllEvents: 'signed in',
  streamAllEventsControl: 'signed in',
  streamEventGoingPeople: 'signed in',
  streamEventGoingPeopleControl: 'signed in',
} as const;

export const eventLists = platformService(FeedEventManager, access, school => {
  // The actor is resolved once for a reader and then used for all items shown to them.
  const calendar = liveViews(school, calendarSource(school), reader => {
    const viewer = actorOf(school, reader);
    return ({ placement }) => feedItemView(viewer, placement);
  });
  const guests = liveList(school, guestSource(school));

  return {
    streamAllEvents: calendar.stream,
    streamAllEventsControl: calendar.control,

    streamEventGoingPeopleControl: guests.control,
    streamEventGoingPeople: guests.stream,

    getCalendarEvents(_request, context) {
      const caller = callerOf(context);
      const events = eventsFor(school, caller)
        .sort(byStart)
        .map(({ content }) => {
          // A cancelled event no longer counts as going, but a check-in that took place still
          // shows. Checking out keeps `checkedIn` true.
          const { info, people } = content.data;
          const status = statusOf(people.get(caller.hash));
          const { start, end } = timesOf(info);
          return {
            going: countsAsGoing(status) && !info.cancelled,
            checkedIn: status === 'CHECKED_IN' || status === 'CHECKED_OUT',
            date: toTimestamp(start),
            endDate: toTimestamp(end),
            eventCategory: info.eventCategory,
          };
        });
      return { events };
    },

    /**
     * Returns current and coming events with the earliest first, or past events with the latest
     * first. A period only narrows them.
     */
    getEvents(request, context) {
      const viewer = actorOf(school, callerOf(context));
      const { eventType, category, groupHash, limit, offset } = request;
      // The time is read once, so all events are judged by the same moment. Any type other than
      // PAST gives current and coming events.
      const [isPast, window, now] = [eventType === 'PAST', toWindow(request), clock.now()];
      const isWanted = ({ content }: Placement<EventData>) => {
        const { info } = content.data;
        const { start, end } = timesOf(info);
        return (
          (!category || info.eventCategory === category) &&
          hasEventEnded(start, end, now) === isPast &&
          (!window || isWithin(start, end, window))
        );
      };
      // The groups travel as one text joined by commas, as in the stream filter. An empty list
      // becomes an empty text and so means no groups.
      const sorted = eventsFor(school, viewer.person, groupHash.join(','))
        .filter(isWanted)
        .sort(isPast ? (a, b) => byStart(b, a) : byStart);
      // An offset of 20 with a limit of 10 gives the items at index 20 to 29. A limit of 0 gives
      // everything from the offset on.
      return {
        event: sorted
          .slice(offset, limit ? offset + limit : undefined)
          .map(one => shortEventCard(one.content.data, cardFacts(viewer, one), viewer)),
      };
    },
  };
});

/**
 * An event belongs to the period if it starts in it or reaches into it. For 1 to 31 March, one
 * from 27 February to 2 March counts, but one that ends exactly when the period begins doesn't,
 * unless it also starts then. Without an end only the start decides, and without a start an event
 * is never within a period.
 */
const isWithin = (
  start: Date | undefined,
  end: Date | undefined,
  { from, until }: { from: Date; until: Date },
) => !!start && start <= until && (start >= from || (!!end && end > from));
