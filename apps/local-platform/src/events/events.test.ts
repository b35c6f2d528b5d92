/*
 * Runs the event services end to end. Each test builds a platform, takes clients that act as a
 * chosen person, makes calls, and then checks what that person or somebody else gets to see. Some
 * tests also reach past the services into `school`, to archive or delete people, remove content or
 * read notifications and points. Several imports bind no name and are there for their side effects
 * alone, so they must stay although nothing here refers to them.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, test } from 'vitest';
import { ReportType } from '#domain/report/report-type.ts';
import { CheckinManager } from '#generated/services/checkin_manager';
import { Event } from '#generated/services/event';
import { EventCollection } from '#generated/services/event_collection';
import { FeedEventManager } from '#generated/services/feed_event_manager';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { PostManager } from '#generated/services/post_manager';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { checkinManager } from '../checkin/checkin-manager.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { contentStore, remove } from '../content/content-store.ts';
import { deleteGroup } from '../groups/delete-group.ts';
import { membershipListManager } from '../membership-list/membership-list-manager.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { storePerson } from '../people/people-events.ts';
import { allEntries } from '../points/ledger.ts';
import { statsReportManager } from '../reports/stats-report-manager.ts';
import { testPlatform } from '../test-platform.ts';
import { answerCalls, eventCalls } from './event-calls.ts';
import './event-check-in.ts';
import type { EventData } from './event-data.ts';
import { eventCollection } from './event-collection.ts';
import { eventLists } from './event-lists.ts';
import './event-reports.ts';
import './seed-events.ts';
import { ticketCalls } from './ticket-calls.ts';

const [LEADER, THEO, KOFI, TEACHER, PRINCIPAL] = [
  'ingrid-halvorsen',
  'theo-lindqvist',
  'kofi-mensah',
  'clara-whitlock',
  'helen-marchetti',
];
/**
 * In milliseconds, 60 × 60 × 1000, because it is added to timestamps that go into `new Date` as
 * well as to the clock.
 */
const HOUR = 3_600_000;
/**
 * The clients made in `as` are answered by these handlers, so a client for a further service needs
 * its handlers in this list too.
 */
const SERVICES = [
  ...[answerCalls, eventCalls, ticketCalls, eventLists, eventCollection],
  ...[checkinManager, membershipListManager, statsReportManager],
];

/**
 * Tests cancel events, delete people and change roles, so a platform shouldn't be shared between
 * them: `game-night` is cancelled in one test and expected to take answers in another.
 */
function eventPlatform() {
  const { school, transportFor } = testPlatform(SERVICES, { now: SCHOOL_MORNING });
  // Whoever is named here is the caller for the clients returned, which share one transport. A
  // test switches person by calling this again, and both sets of clients work on the same school.
  function as(hash: string) {
    const transport = transportFor(hash);
    const lists = createClient(FeedEventManager, transport);
    return {
      lists,
      events: createClient(Event, transport),
      answers: createClient(PostManager, transport),
      checkins: createClient(CheckinManager, transport),
      collection: createClient(EventCollection, transport),
      managers: createClient(MembershipListManager, transport),
      reports: createClient(StatsReportManager, transport),
      // Looks the event up in this person's own list of upcoming events. The result is undefined
      // if the list lacks it, which is how the tests check that somebody can't see an event. Each
      // call fetches the list again, so it shows the effect of earlier calls.
      async card(contextHash: string) {
        const { event } = await lists.getEvents({ eventType: 'UPCOMING' });
        return event.find(one => one.contextHash === contextHash);
      },
    };
  }
  return { school, as };
}

/**
 * Derived from the helper in two steps, first the platform and then what its `as` returns, so a
 * client added there is known here without a second declaration.
 */
type Client = ReturnType<ReturnType<typeof eventPlatform>['as']>;
/**
 * One event has two hashes. Invitations, answers, tickets and counts go by the context hash, while
 * cancelling takes the content hash. Mixing them up addresses nothing that the test means.
 */
const [contextHash, contentHash] = ['game-night', 'game-night-content'];
/**
 * The high limit keeps the report from being cut short, because its number of rows is compared
 * with the count of people who are going.
 */
const report = (personStatus: string) => ({
  reportType: ReportType.EVENT_PEOPLE,
  eventFilters: { contextHash, personStatus, limit: 1000 },
});

// Each row is a name for the test title and a function, so nothing is sent until the test runs it
// with a teacher's client. Some requests are nearly empty, such as a ticket without a holder. They
// must still fail for lack of permission, so that check has to come before complaints about the
// input.
test.each<[string, (client: Client) => Promise<unknown>]>([
  ['see who is invited', ({ events }) => events.getInvitedPeople({ contextHash })],
  ['invite', ({ events }) => events.invitePeople({ contextHash, personHash: [KOFI] })],
  ['cancel', ({ events }) => events.cancelEvent({ contentHash })],
  ['read the counts', ({ events }) => events.getEventManagementInfo({ contextHash })],
  ['give tickets', ({ events }) => events.addEventTickets({ contextHash, ticket: [{}] })],
  ['look up tickets', ({ events }) => events.getEventTicketsByStudentId({ contextHash })],
  ['remove people', ({ events }) => events.removePeopleFromEvent({ contextHash })],
  ['read the report', ({ reports }) => reports.getReport(report('GOING'))],
  [
    'name managers',
    ({ managers }) =>
      managers.updateMembershipList({
        membershipList: { listType: 'CONTENT_MANAGER', contextHash, members: [TEACHER] },
      }),
  ],
])('a teacher may not %s at the event of somebody else', async (_what, call) => {
  const { as } = eventPlatform();
  // Comparing the code matters: a call that fails for another reason, such as bad input, would
  // also reject but doesn't pass here.
  await expect(call(as(TEACHER))).rejects.toMatchObject({ code: Code.PermissionDenied });
});

test('a former teacher manages only their events in groups that they own', async () => {
  const { as, school } = eventPlatform();
  const { events } = as(TEACHER);
  const managed = async () => {
    const calls = ['grade-7-field-trip', 'robot-trials'].map(event =>
      events.getEventManagementInfo({ contextHash: event }),
    );
    // Waits for both calls even if one is refused, and keeps their order, so the first status
    // belongs to the field trip and the second to the robot trials.
    return (await Promise.allSettled(calls)).map(({ status }) => status);
  };
  const teacher = school.people.get(TEACHER)!;
  // Stores a copy with the new role. `teacher` itself keeps the old one, so storing it again below
  // restores the rights.
  storePerson(school, { ...teacher, role: 'PARENT' });
  expect(await managed()).toEqual(['rejected', 'fulfilled']);
  storePerson(school, teacher);
  expect(await managed()).toEqual(['fulfilled', 'fulfilled']);
});

test('a student leader invites to their own event and shares its management', async () => {
  const { as, school } = eventPlatform();
  const { events, managers } = as(LEADER);
  await events.invitePeople({ contextHash, personHash: [KOFI, 'leila-haddad'] });
  const invited = await events.getInvitedPeople({ contextHash });
  // A second invitation doesn't reset an answer: leila-haddad stays at GOING instead of falling
  // back to INVITED. The student IDs come back empty for a student leader.
  expect(invited.people.map(one => [one.personHash, one.currentStatus, one.studentId])).toEqual([
    [KOFI, 'INVITED', ''],
    ['leila-haddad', 'GOING', ''],
    [THEO, 'INVITED', ''],
  ]);
  expect(notificationsOf(school, KOFI)[0]).toMatchObject({
    notificationType: 'EVENT_INVITE',
    action: { value: { contentContextHash: contextHash } },
  });
  // She was invited before.
  expect(notificationsOf(school, 'leila-haddad')[0]?.notificationType).not.toBe('EVENT_INVITE');

  await managers.updateMembershipList({
    membershipList: { listType: 'CONTENT_MANAGER', contextHash, members: [TEACHER] },
  });
  // The same call is refused to this teacher in the table above and works here because the leader
  // has named them a manager. The three invited are Kofi, Leila and Theo.
  const counts = await as(TEACHER).events.getEventManagementInfo({ contextHash });
  expect(counts).toMatchObject({ inviteCount: 3, managerCount: 1 });
});

test('an answer counts once on the card, in the counts and in the report', async () => {
  const { as } = eventPlatform();
  const goingCount = async () => (await as(THEO).card(contextHash))!.goingCount;
  const before = await goingCount();
  // The same answer is sent twice on purpose. If 4 people were going before, the card, the counts
  // and the report must each say 5, not 6.
  for (const status of ['GOING', 'GOING']) {
    await as(THEO).answers.checkInToEvent({ contextHash, status });
  }
  expect(await as(THEO).card(contextHash)).toMatchObject({ eventStatus: 'GOING' });
  expect(await goingCount()).toBe(before + 1);
  const { goingCount: managed } = await as(LEADER).events.getEventManagementInfo({ contextHash });
  const { info } = await as(LEADER).reports.getReport(report('GOING'));
  expect([managed, info.length]).toEqual([before + 1, before + 1]);

  await as(LEADER).events.cancelEvent({ contentHash });
  // The refusal arrives as a message in a normal response, so the call resolves and there is no
  // rejection to expect.
  const refused = await as(THEO).answers.checkInToEvent({ contextHash, status: 'NOT_GOING' });
  expect(refused.errorMessage).toBe('This event was cancelled.');
});

test('people who have left the school count only at events that are over', async () => {
  const { as, school } = eventPlatform();
  const { events, reports } = as(PRINCIPAL);
  const countsOf = async (event: string) => {
    const { goingCount, ticketCount } = await events.getEventManagementInfo({ contextHash: event });
    const eventFilters = { contextHash: event, personStatus: 'GOING', limit: 1000 };
    const { info } = await reports.getReport({ reportType: ReportType.EVENT_PEOPLE, eventFilters });
    // Checked inside the helper, so every use of it also proves that the report lists as many
    // people as the counts claim.
    expect(info).toHaveLength(goingCount);
    return [goingCount, ticketCount];
  };
  const { people } = contentStore(school).placements.get('past-concert')!.content.data as EventData;
  people.set(THEO, { answer: 'GOING' });
  await as(THEO).answers.checkInToEvent({ contextHash: 'school-dance', status: 'GOING' });
  const [dance, concert] = [await countsOf('school-dance'), await countsOf('past-concert')];
  // Theo takes one answer and three tickets with him, because guests count as tickets: his own and
  // those of two guests. Counts of 40 and 50 would become 39 and 47.
  const withoutTheo = [dance[0]! - 1, dance[1]! - 3];

  const theo = school.people.get(THEO)!;
  storePerson(school, { ...theo, isArchived: true });
  expect(await countsOf('school-dance')).toEqual(withoutTheo);
  expect(await countsOf('past-concert')).toEqual(concert);
  school.people.delete(THEO);
  expect(await countsOf('school-dance')).toEqual(withoutTheo);
  // Archiving left the past concert as it was, but once the person's record is gone, the answer no
  // longer counts there either. The ticket number stays, since Theo was given just an answer to
  // the concert.
  expect(await countsOf('past-concert')).toEqual([concert[0]! - 1, concert[1]]);
});

test('events stay when their author is deleted before anybody has opened them', async () => {
  const { as, school } = eventPlatform();
  school.people.delete(LEADER);
  expect(await as(THEO).card('game-night')).toMatchObject({ title: 'Game night', hostedBy: '' });
});

test('an event goes with its group, also for those who have answered it', async () => {
  const { as, school } = eventPlatform();
  const event = 'garden-club-7';
  await as(THEO).answers.checkInToEvent({ contextHash: event, status: 'GOING' });
  // Makes sure that the card was there, since otherwise its absence after the group is deleted
  // would prove nothing.
  expect(await as(THEO).card(event)).toBeDefined();
  deleteGroup(school, 'garden-club', { hash: TEACHER });
  for (const person of [THEO, PRINCIPAL]) expect(await as(person).card(event)).toBeUndefined();
});

test('people check themselves in with the code, and have the points once', async () => {
  const { as, school } = eventPlatform();
  const { eventReasonId: checkinReasonId } = (await as(THEO).card('house-games'))!;
  const { checkins } = as(THEO);
  const enter = async (code: string) =>
    (await checkins.selfCheckIn({ checkinReasonId, code })).errorMessage;
  expect(await enter('BADGER')).toBe('This is not the code of the event.');
  // An empty message means success. The code is accepted in lower case and with a space in front.
  expect(await enter(' otter')).toBe('');
  expect(await enter('OTTER')).toBe('There is a check in to this event already.');
  expect((await checkins.selfCheckOut({ checkinReasonId })).errorMessage).toBe('');
  expect(await enter('OTTER')).toBe('');
  const earned = () =>
    allEntries(school).filter(one => one.personHash === THEO && one.reason === 'House games')
      .length;
  // Two check-ins have succeeded by now, with a check-out between them, yet the ledger holds one
  // entry. Removing the person takes that entry back, after which a new check-in earns it again.
  expect(earned()).toBe(1);
  await as(PRINCIPAL).events.removePeopleFromEvent({
    contextHash: 'house-games',
    personHash: [THEO],
  });
  expect(earned()).toBe(0);
  expect(await enter('OTTER')).toBe('');
  expect(earned()).toBe(1);

  clock.advance(4 * HOUR);
  // Theo is still checked in, but the answer is about the opening hours and not about a second
  // check-in.
  expect(await enter('OTTER')).toMatch(/^Check in opens an hour before/);
});

test('the door lets in ticket holders with the chosen guests', async () => {
  const { as, school } = eventPlatform();
  const { events, checkins } = as(PRINCIPAL);
  school.people.set('mei-tanaka', { ...school.people.get('mei-tanaka')!, isArchived: true });
  const dance = { contextHash: 'school-dance' };
  const { eventReasonId: checkinReasonId } = (await as(PRINCIPAL).card('school-dance'))!;
  const before = await events.getEventManagementInfo(dance);

  const added = await events.addEventTickets({
    ...dance,
    ticket: [
      { studentNumber: ' 20102 ', guests: [{ guestName: 'Ama Mensah' }] },
      { studentNumber: '99999' },
      { personHash: 'nadine-osborne' },
      { email: 'nobody@elsewhere.example' },
      { personHash: 'mei-tanaka' },
    ],
  });
  // Rows count from 1, and a bad row doesn't stop the others. The unknown number, the unknown
  // address and the archived person fail, while rows 1 and 3 are stored.
  expect(added.errors.map(({ rowNumber }) => rowNumber)).toEqual([2, 4, 5]);

  const found = await events.getEventTicketsByStudentId({ ...dance, studentId: ['20533', '1'] });
  expect(found).toMatchObject({ requiresTicket: true, singleCheckin: true });
  expect(found.person.map(one => one.personHash)).toEqual([THEO]);
  const [first, second] = found.person[0]!.ticket!.guests;
  const enter = async (peopleHashes: string[], guest: number[] = []) =>
    (await checkins.checkin({ checkinReasonId, peopleHashes, guest })).error.map(one => one.code);
  // One call can succeed in part: sam-bellweather is turned away, but Theo and the first guest are
  // in, as the next line shows.
  expect(await enter([THEO, 'sam-bellweather'], [first!.guestId])).toEqual(['NO_TICKET']);
  expect(await enter([THEO])).toEqual(['ALREADY_INSIDE']);
  // The second guest comes later.
  expect(await enter([THEO], [second!.guestId])).toEqual([]);

  const after = await events.getEventManagementInfo(dance);
  // Row 1 adds two, the holder and a guest, and row 3 adds one. The check-in count below stays at
  // 1 although Theo brought two guests.
  expect(after.ticketCount).toBe(before.ticketCount + 3);
  expect(after.checkinCount).toBe(1);
  await checkins.checkout({ checkinReasonId, peopleHashes: [THEO], guest: [first!.guestId] });
  const left = await events.getEventTicketsByStudentId({ ...dance, personHash: [THEO] });
  expect(left.person[0]!.ticket!.guests.map(one => !!one.checkedOut)).toEqual([true, false]);
  // Having left, Theo can't come back to an event with a single check-in. The code differs from
  // the one for somebody who is still inside.
  expect(await enter([THEO])).toEqual(['ALREADY_ATTENDED']);
});

test('exported tickets have a column for each guest, as uploaded ones do', async () => {
  const { events } = eventPlatform().as(PRINCIPAL);
  const dance = { contextHash: 'school-dance' };
  const guests = ['Ama Mensah', 'Lee, Jr.', 'Bo'].map(guestName => ({ guestName }));
  await events.addEventTickets({ ...dance, ticket: [{ studentNumber: '20102', guests }] });
  let text = '';
  for await (const { info } of events.exportTickets(dance)) {
    if (info.case === 'chunk') text += new TextDecoder().decode(info.value);
  }
  // The line break right after the third guest shows that the ticket with the most guests sets the
  // number of columns. The name with a comma tests the quoting.
  expect(text).toContain('"Name","ID number","Guest 1","Guest 2","Guest 3"\r\n');
  expect(text).toContain('"20102","Ama Mensah","Lee, Jr.","Bo"\r\n');
});

test('a token brings only what has changed', async () => {
  const { as, school } = eventPlatform();
  const { collection, events } = as(PRINCIPAL);
  async function fetch(token = '') {
    const found = { token, events: [] as string[], removed: [] as string[] };
    for await (const message of collection.getEventCollection({ token })) {
      if (message.event) found.events.push(message.event.contextHash);
      if (message.removeEvent) found.removed.push(message.removeEvent);
      if (message.token) found.token = message.token;
    }
    return found;
  }
  const first = await fetch();
  expect(first.events).toContain('game-night');
  await events.cancelEvent({ contentHash });
  remove(school, contentStore(school).placements.get('bake-sale')!, { hash: PRINCIPAL });
  // Events are collected by context hash but removals by content hash, hence the longer name for
  // `bake-sale`. The arrays must match in full, so an event sent again would fail the test.
  expect(await fetch(first.token)).toMatchObject({ events: [], removed: ['bake-sale-content'] });
});

test('each day of a series is an event of its own, and a private one reaches who is invited', async () => {
  const { as } = eventPlatform();
  const { event } = await as(THEO).lists.getEvents({ category: 'ACADEMICS' });
  const days = event.filter(({ title }) => title === 'Project days');
  // The number at the end is the ID of the date, 0 for the first day. The series itself must not
  // be listed, and below, each day needs a check-in reason of its own.
  expect(days.map(one => one.contextHash)).toEqual([
    'project-days-0',
    'project-days-1',
    'project-days-2',
  ]);
  expect(new Set(days.map(one => one.eventReasonId)).size).toBe(3);

  expect(await as(KOFI).card('robot-trials')).toBeUndefined();
  await as(TEACHER).events.invitePeople({ contextHash: 'robot-trials', personHash: [KOFI] });
  expect(await as(KOFI).card('robot-trials')).toMatchObject({ eventStatus: 'INVITED' });
});

test('an all-day event is not listed on the day after it', async () => {
  const { lists } = eventPlatform().as(THEO);
  const { event } = await lists.getEvents({});
  const end = Number(event.find(({ title }) => title === 'Book fair')!.endTimestamp);
  const titlesFrom = async (start: number) => {
    const startDate = new Date(start).toISOString();
    const endDate = new Date(start + HOUR).toISOString();
    return (await lists.getEvents({ startDate, endDate })).event.map(({ title }) => title);
  };
  // The end is exclusive. For an event that ends at midnight, a search from 23:00 to 0:00 finds it
  // and one from 0:00 to 1:00 doesn't.
  expect(await titlesFrom(end - HOUR)).toContain('Book fair');
  expect(await titlesFrom(end)).not.toContain('Book fair');
});

test('the calendar marks nobody as going to a cancelled event', async () => {
  const { as } = eventPlatform();
  const countGoing = async () =>
    (await as(THEO).lists.getCalendarEvents({})).events.filter(({ going }) => going).length;
  const before = await countGoing();
  await as(PRINCIPAL).events.cancelEvent({ contentHash: 'science-fair-content' });
  // Works because Theo is marked as going to the science fair beforehand, so cancelling it takes
  // away exactly one mark.
  expect(await countGoing()).toBe(before - 1);
});
