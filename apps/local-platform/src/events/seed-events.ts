/*
 * Fills the main demo school with events, their answers and tickets, and does nothing for other
 * schools. Each plan becomes concrete dates, then an event info message, then a saved content
 * whose attendance map is filled before the content is placed in a feed. Dates are counted from
 * the school's seeding time, so past, running and coming events keep their distance to it. One
 * random generator serves all draws, so another draw or a different order of plans shifts the
 * picks that follow. The hand-picked answers come last because they look up events that the plans
 * have created.
 */
import { create } from '@bufbuild/protobuf';
import { addDays } from 'date-fns/addDays';
import { addHours } from 'date-fns/addHours';
import { addMinutes } from 'date-fns/addMinutes';
import { endOfMonth } from 'date-fns/endOfMonth';
import { isWeekend } from 'date-fns/isWeekend';
import { set } from 'date-fns/set';
import { startOfDay } from 'date-fns/startOfDay';
import { startOfWeek } from 'date-fns/startOfWeek';
import { subHours } from 'date-fns/subHours';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { EventStatus } from '#domain/event/event-status.ts';
import { EventInfoSchema } from '#generated/event';
import { place, seedContent } from '../content/content-store.ts';
import { groups } from '../groups/groups.ts';
import { displayNameOf } from '../people/person-view.ts';
import type { Person, School } from '../school.ts';
import { createRandom } from '../seed/create-random.ts';
import { nextEarlyDismissal } from '../schedules/seed-timetable.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { SCHOOL_PLANS } from '../seed/school-plans.ts';
import type { Attendance } from './attendance.ts';
import type { EventData } from './event-data.ts';
import { EVENT_PLANS, type EventPlan } from './event-plans.ts';
import { saveEvent } from './event-series.ts';
import { giveTicket } from './ticket-calls.ts';

const PUBLISHED_HOURS_AGO = 50 * 24;
const [THEO, AMARA, LEILA] = ['theo-lindqvist', 'amara-okonkwo', 'leila-haddad'];

interface Times {
  readonly eventStart: Date;
  readonly eventEnd?: Date;
  readonly allDayEvent: boolean;
}

/**
 * A weekday is applied within the week of the date already found, so it can move the date back as
 * well as forward. Weekends are skipped afterwards: a Saturday becomes the Monday two days later.
 * Without a start the event lasts whole days, and a length of 1 ends it at the next midnight.
 */
function timesOf(today: Date, { day, weekday, start, length = 1 }: EventPlan): Times {
  let date = day === 'early dismissal' ? nextEarlyDismissal(today) : addDays(today, day);
  if (weekday !== undefined) date = addDays(startOfWeek(date), weekday);
  while (isWeekend(date)) date = addDays(date, 1);
  if (!start) return { eventStart: date, eventEnd: addDays(date, length), allDayEvent: true };
  // A start of "9:30" gives 9 hours and 30 minutes, and a plain "9" gets 0 minutes.
  const [hours = 0, minutes = 0] = start.split(':').map(Number);
  const eventStart = set(date, { hours, minutes });
  // The length of a timed event is in hours, so 1.5 adds 90 minutes. A length of 0 spreads
  // nothing, which leaves the event without an end.
  return {
    eventStart,
    ...(length && { eventEnd: addMinutes(eventStart, length * 60) }),
    allDayEvent: false,
  };
}

const toWire = ({ eventStart, eventEnd, allDayEvent }: Times) => ({
  allDayEvent,
  eventStart: toDateTime(eventStart),
  ...(eventEnd && { eventEnd: toDateTime(eventEnd) }),
});

function seeder(school: School) {
  const random = createRandom(`events of ${school.seededName}`);
  const named = new Set(SCHOOL_PLANS.USA[0]!.named.map(({ name }) => name));
  // Tests depend on the answers of the named people, so they get no random ones.
  const crowd = [...school.people.values()].filter(
    ({ firstName, lastName, role }) => role === 'STUDENT' && !named.has(`${firstName} ${lastName}`),
  );
  // Picks can repeat and the set merges them, so the count is an upper limit. An empty list gives
  // an empty set, as there is nobody to pick.
  const draw = (count: number, from: readonly Person[] = crowd) =>
    new Set(from.length ? Array.from({ length: count }, () => random.pick(from).hash) : []);

  function add(plan: EventPlan, times: Times): EventData {
    const { id, title, text, category, banner, author, place: eventLocation, group } = plan;
    const { eventStart, eventEnd } = times;
    // The author may have been deleted before anybody opened the feed.
    const host = school.people.get(author);
    // Additional dates run through the same calculation with only the day replaced. They keep the
    // weekday, start and length of the plan, and also move off weekends.
    const info = create(EventInfoSchema, {
      title,
      description: text ?? `<p>Everybody is welcome. Meet at: ${eventLocation}.</p>`,
      eventLocation,
      eventHost: host ? displayNameOf(host) : '',
      eventCategory: category,
      eventBanner: { case: 'eventBannerHash', value: `event-${banner}` },
      allowGoing: true,
      ...toWire(times),
      additionalDates: (plan.moreDays ?? []).map(day =>
        toWire(timesOf(startOfDay(school.seededAt), { ...plan, day })),
      ),
    });
    // Fields in the plan's own info come last and so override the ones built above.
    const content = saveEvent(school, { hash: author }, { ...info, ...plan.info }, `${id}-content`);
    const owner = group ? ({ type: 'group', hash: group } as const) : ({ type: 'sorla' } as const);
    const { publishedHoursAgo = PUBLISHED_HOURS_AGO } = plan;
    const publishAt = subHours(school.seededAt, publishedHoursAgo);

    const { people } = content.data;
    // An event of a group draws its answers from students in that group. Without a group, or with
    // an unknown one, the whole crowd is the pool.
    const members = groups(school).get(group ?? '')?.members;
    const pool = members ? crowd.filter(({ hash }) => members.has(hash)) : crowd;
    const isPast = eventStart < school.seededAt;
    for (const hash of draw(plan.going ?? 0, pool)) {
      const attendance: Attendance = { answer: EventStatus.GOING };
      // A draw of 0 leaves the student without a check-in, so a past event can also have people
      // who said they were going but never came. An event that is still running gets check-ins but
      // no check-outs.
      if (isPast && random.below(5)) {
        attendance.checkedInAt = addMinutes(eventStart, random.below(15));
        if (eventEnd && eventEnd < school.seededAt) attendance.checkedOutAt = eventEnd;
      }
      people.set(hash, attendance);
    }
    for (const hash of draw(4, pool)) {
      // Somebody who is already going keeps that answer, so fewer than four people may end up
      // interested.
      if (!people.has(hash)) people.set(hash, { answer: EventStatus.INTERESTED });
    }
    place(school, content, owner, { contextHash: id, publishAt });
    return content.data;
  }
  return { add, draw };
}

seedContent(school => {
  if (!isMainDemoSchool(school)) return;
  const { add, draw } = seeder(school);
  const now = school.seededAt;
  const today = startOfDay(now);
  const events = new Map<string, EventData>();
  for (const plan of EVENT_PLANS) events.set(plan.id, add(plan, timesOf(today, plan)));

  const sports = { category: 'SPORTS', author: 'oskar-brandt', place: 'Gym', day: 0 } as const;
  // The event is half over neither at its start nor its end: seeded at 10:05:40, it runs from
  // 9:35:00 to 12:35:00. The times are passed directly, so it takes place on weekends too.
  const running = set(addMinutes(now, -30), { seconds: 0, milliseconds: 0 });
  add(
    {
      ...sports,
      id: 'house-games',
      title: 'House games',
      banner: 'volleyball',
      going: 45,
      text: '<p>The code hangs on the wall of the gym.</p>',
      info: { eventCode: 'OTTER', allowSelfCheckIn: true, points: 10 },
    },
    { eventStart: running, eventEnd: addHours(running, 3), allDayEvent: false },
  );

  const fair = { category: 'ACADEMICS', author: 'helen-marchetti', day: 0 } as const;
  // This is midnight at the start of the month's last day, so the fair spans two months. With a
  // month that ends on March 31, it starts on March 30 and its end is April 3.
  const monthEnd = startOfDay(endOfMonth(now));
  add(
    { ...fair, id: 'book-fair', title: 'Book fair', banner: 'books', place: 'Library', going: 15 },
    { eventStart: addDays(monthEnd, -1), eventEnd: addDays(monthEnd, 3), allDayEvent: true },
  );

  // The lookups by ID from here on need these plans to exist, or seeding fails.
  const dance = events.get('school-dance')!;
  for (const hash of draw(60)) giveTicket(dance, hash, []);
  giveTicket(dance, THEO, ['Karin Lindqvist', 'Per Lindqvist']);
  giveTicket(dance, AMARA, []);
  // Setting an entry replaces the whole attendance of that person, including a ticket given
  // earlier for the same event.
  events.get('science-fair')!.people.set(THEO, { answer: EventStatus.GOING });
  events.get('game-night')!.people.set(THEO, { invitedAt: now });
  events.get('track-meet')!.people.set(THEO, { invitedAt: now });
  events.get('seedling-sale')!.people.set(THEO, { answer: EventStatus.GOING });
  events.get('game-night')!.people.set(LEILA, { invitedAt: now, answer: EventStatus.GOING });
});
