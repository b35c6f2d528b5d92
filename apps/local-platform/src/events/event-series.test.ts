import { Code, createClient } from '@connectrpc/connect';
import { addDays } from 'date-fns/addDays';
import { expect, test } from 'vitest';
import { fromDateTime, fromDateTimeUtc, toDateTime } from '#domain/date/proto-date-converters.ts';
import { CheckinManager } from '#generated/services/checkin_manager';
import { CommentManager } from '#generated/services/comment_manager';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { ContentViews } from '#generated/services/content_views';
import { EmailContent } from '#generated/services/email_content';
import { Event } from '#generated/services/event';
import { MembershipListManager } from '#generated/services/membership_list_manager';
import { PostManager } from '#generated/services/post_manager';
import { SorlaContent } from '#generated/services/sorla_content';
import { checkinManager } from '../checkin/checkin-manager.ts';
import { findReason } from '../checkin/reasons.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { commentManager } from '../comments/comment-manager.ts';
import { contentCleanup, contentViews, likeCalls } from '../content/content-calls.ts';
import { feedSource } from '../content/content-feed.ts';
import { contentStore, occurrencesOf } from '../content/content-store.ts';
import { emailContent } from '../content/email-content.ts';
import type { Placement } from '../content/placement.ts';
import { sorlaContent } from '../content/placement-calls.ts';
import { addPhoto, photosOf } from '../gallery/photos.ts';
import { membershipListManager } from '../membership-list/membership-list-manager.ts';
import { contentReportManager } from '../moderation/content-report-manager.ts';
import { inboxOf } from '../notifications/inbox.ts';
import { outbox } from '../outbox.ts';
import { allEntries } from '../points/ledger.ts';
import { testPlatform } from '../test-platform.ts';
import { eventAuthoring } from './event-authoring.ts';
import { answerCalls, eventCalls } from './event-calls.ts';
import './event-check-in.ts';
import type { EventData } from './event-data.ts';

const [PRINCIPAL, TEACHER, STUDENT] = ['helen-marchetti', 'clara-whitlock', 'leila-haddad'];
const SERVICES = [
  ...[answerCalls, eventAuthoring, eventCalls, checkinManager, commentManager, contentCleanup],
  ...[contentReportManager, contentViews, likeCalls, membershipListManager, sorlaContent],
  emailContent,
];

/** The same hour, this many days after today. */
const inDays = (days: number) => ({ eventStart: toDateTime(addDays(SCHOOL_MORNING, days)) });
const text = (newString: string) => ({ newString });

/** An event on the next three days, in the hall. Only teachers may comment. */
async function workshop({ dates = [2, 3] } = {}) {
  const { school, transportFor } = testPlatform(SERVICES, { now: SCHOOL_MORNING });
  const as = (hash: string) => {
    const transport = transportFor(hash);
    return {
      checkins: createClient(CheckinManager, transport),
      cleanup: createClient(ContentCleanup, transport),
      comments: createClient(CommentManager, transport),
      content: createClient(SorlaContent, transport),
      emails: createClient(EmailContent, transport),
      events: createClient(Event, transport),
      managers: createClient(MembershipListManager, transport),
      posts: createClient(PostManager, transport),
      reports: createClient(ContentReportManager, transport),
      views: createClient(ContentViews, transport),
    };
  };
  const { content, events, reports, ...others } = as(PRINCIPAL);
  const { contentHash } = await events.new({
    title: 'Workshop',
    eventLocation: 'Hall',
    allowGoing: true,
    allowSelfCheckIn: true,
    ...inDays(1),
    additionalDates: dates.map(inDays),
  });
  await content.setCommentingRoles({ contentHash, allowedCommentingRoleTypes: ['TEACHER'] });
  const { contentContextHash: contextHash } = await content.addContent({ contentHash });
  const series = contentStore(school).placements.get(contextHash) as Placement<EventData>;
  const day = (id: number) => `${contentHash}-${id}`;
  return {
    ...others,
    ...{ as, content, contentHash, contextHash, day, events, reports, school },
    series: contentHash,
    edit: (hash: string, changes: object) => events.update({ contentHash: hash, ...changes }),
    publish: (hash: string) => reports.override({ contextHash: hash }),
    /** What people see of the series and of each day. */
    shown: () => {
      const describe = ({ content: { data, commentingRoles }, state }: Placement<EventData>) => {
        const { title, eventLocation, eventStart, cancelled } = data.info;
        const date = fromDateTime(eventStart!).getDate() - SCHOOL_MORNING.getDate();
        const roles = commentingRoles.join();
        const facts = [title, eventLocation, date, roles, cancelled && 'cancelled'];
        return state === 'live' ? facts.filter(Boolean).join(' ') : state;
      };
      return [series, ...(occurrencesOf(school, series) as Placement<EventData>[])].map(describe);
    },
  };
}

type Workshop = Awaited<ReturnType<typeof workshop>>;
const [FIRST, SECOND, THIRD] = [
  'Workshop Hall 1 TEACHER',
  'Workshop Hall 2 TEACHER',
  'Workshop Hall 3 TEACHER',
];

test.each<[string, (one: Workshop) => Promise<unknown>, (string | undefined)[]]>([
  [
    'a moved day stays where it is when the series is renamed',
    async ({ edit, series, day }) => {
      const moved = { eventStart: { newDateTime: inDays(5).eventStart } };
      await edit(day(1), { ...moved, eventLocation: text('Library') });
      await edit(series, { title: text('Lab') });
    },
    ['Lab Hall 1 TEACHER', 'Lab Hall 1 TEACHER', 'Lab Library 5 TEACHER', 'Lab Hall 3 TEACHER'],
  ],
  [
    'the series wins if both have changed',
    async ({ edit, series, day }) => {
      await edit(day(1), { eventLocation: text('Library') });
      await edit(series, { eventLocation: text('Gym') });
    },
    [
      'Workshop Gym 1 TEACHER',
      'Workshop Gym 1 TEACHER',
      'Workshop Gym 2 TEACHER',
      'Workshop Gym 3 TEACHER',
    ],
  ],
  [
    'a date that is added to a day becomes one of the series',
    // The page sends it again after a lost answer.
    async ({ edit, day }) => {
      await edit(day(2), { additionalDates: [inDays(6)] });
      await edit(day(2), { additionalDates: [inDays(6)] });
    },
    [FIRST, FIRST, SECOND, THIRD, 'Workshop Hall 6 TEACHER'],
  ],
  [
    'a date that is added in a blocked edit of a day waits',
    ({ edit, day }) => edit(day(2), { title: text('A rudeword'), additionalDates: [inDays(6)] }),
    [FIRST, FIRST, SECOND, 'blocked'],
  ],
  [
    'a date that is added in a blocked edit of a day is published with it',
    async ({ edit, day, publish, contextHash }) => {
      await edit(day(2), { title: text('A rudeword'), additionalDates: [inDays(6)] });
      await publish(`${contextHash}-2`);
    },
    [FIRST, FIRST, SECOND, 'A rudeword Hall 3 TEACHER', 'Workshop Hall 6 TEACHER'],
  ],
  [
    'a date that its author removes again while correcting a blocked day is never published',
    async ({ edit, day }) => {
      await edit(day(2), { title: text('A rudeword'), additionalDates: [inDays(6)] });
      await edit(day(2), { title: text('Workshop') });
    },
    [FIRST, FIRST, SECOND, THIRD],
  ],
  [
    'a date can be added on which another day was before',
    async ({ edit, day }) => {
      await edit(day(1), { eventStart: { newDateTime: inDays(5).eventStart } });
      await edit(day(2), { additionalDates: [inDays(2), inDays(5)] });
    },
    [1, 1, 5, 3, 2].map(date => `Workshop Hall ${date} TEACHER`),
  ],
  [
    'a date that was added in a blocked edit of a day stays when the series corrects that edit',
    async ({ edit, series, day }) => {
      await edit(day(2), { title: text('A rudeword'), additionalDates: [inDays(6)] });
      await edit(series, { title: text('Lab') });
    },
    [1, 1, 2, 3, 6].map(date => `Lab Hall ${date} TEACHER`),
  ],
  [
    'a day that is moved twice stays there, although an edit of the series was blocked in between',
    async ({ edit, series, day }) => {
      await edit(day(2), { eventStart: { newDateTime: inDays(5).eventStart } });
      await edit(series, { title: text('A rudeword') });
      await edit(day(2), { eventStart: { newDateTime: inDays(6).eventStart } });
      await edit(series, { title: text('Lab') });
    },
    [1, 1, 2, 6].map(date => `Lab Hall ${date} TEACHER`),
  ],
  [
    'a moved day goes back when the form of the series says so',
    async ({ edit, series, day }) => {
      await edit(day(1), { eventStart: { newDateTime: inDays(5).eventStart } });
      await edit(series, {
        additionalDates: [2, 3].map((date, index) => ({ ...inDays(date), contentId: index + 1 })),
      });
    },
    [FIRST, FIRST, SECOND, THIRD],
  ],
  [
    'a deleted day can be added again, also to the series, and is itself published again',
    async ({ cleanup, contextHash, day, edit, events, publish, series }) => {
      const remove = (value: string) =>
        cleanup.delete({ query: { case: 'contentContextHash', value } });
      await remove(`${contextHash}-1`);
      await edit(day(2), { additionalDates: [inDays(2)] });
      await remove(`${contextHash}-3`);
      const info = await events.getInfo({ query: { case: 'contentHash', value: series } });
      const kept = info.additionalDates.map(({ contentId, eventStart }) => ({
        contentId,
        eventStart: toDateTime(fromDateTimeUtc(eventStart!)),
      }));
      await edit(series, { additionalDates: [...kept, inDays(2)] });
      await publish(`${contextHash}-1`);
      await edit(series, { eventLocation: text('Gym') });
    },
    ['Gym 1', 'Gym 1', 'Gym 2', 'Gym 3', 'deleted', 'Gym 2'].map(one =>
      one === 'deleted' ? one : `Workshop ${one} TEACHER`,
    ),
  ],
  [
    'a date that replaces another is a new event, and nobody can publish the other again',
    async ({ edit, series, publish, contextHash }) => {
      await edit(series, { additionalDates: [{ ...inDays(2), contentId: 1 }, inDays(6)] });
      await expect(publish(`${contextHash}-2`)).rejects.toThrow('newer');
    },
    [FIRST, FIRST, SECOND, 'deleted', 'Workshop Hall 6 TEACHER'],
  ],
  [
    'who may comment holds for all days, and for later ones',
    async ({ content, edit, series }) => {
      const allowedCommentingRoleTypes = ['STAFF'];
      await content.setCommentingRoles({ contentHash: series, allowedCommentingRoleTypes });
      await edit(series, {
        additionalDates: [
          { ...inDays(2), contentId: 1 },
          { ...inDays(3), contentId: 2 },
          inDays(4),
        ],
      });
    },
    [1, 1, 2, 3, 4].map(date => `Workshop Hall ${date} STAFF`),
  ],
  [
    'a blocked edit reaches nobody',
    ({ edit, series }) => edit(series, { title: text('A rudeword') }),
    ['blocked', FIRST, SECOND, THIRD],
  ],
  [
    'a blocked edit that is published anyway reaches the days, but none with blocked words of its own',
    async ({ edit, series, day, publish, contextHash }) => {
      await edit(day(2), { eventLocation: text('flagme') });
      await edit(series, { title: text('A rudeword') });
      await publish(contextHash);
    },
    [
      'A rudeword Hall 1 TEACHER',
      'A rudeword Hall 1 TEACHER',
      'A rudeword Hall 2 TEACHER',
      'blocked',
    ],
  ],
  [
    'what was published anyway stays visible when it is cancelled',
    async ({ edit, events, series, publish, contextHash }) => {
      await edit(series, { title: text('A rudeword') });
      await publish(contextHash);
      await events.cancelEvent({ contentHash: series });
    },
    [1, 1, 2, 3].map(date => `A rudeword Hall ${date} TEACHER cancelled`),
  ],
  [
    'a series that is published again has the days that were deleted with it',
    async ({ cleanup, publish, contextHash }) => {
      const query = (value: string) => ({ query: { case: 'contentContextHash', value } as const });
      await cleanup.delete(query(`${contextHash}-1`));
      await cleanup.delete(query(contextHash));
      await publish(contextHash);
    },
    [FIRST, FIRST, 'deleted', THIRD],
  ],
])('%s', async (_what, act, expected) => {
  const one = await workshop();
  await act(one);
  expect(one.shown()).toEqual(expected);
});

test('an event that gets a further date keeps what it has on its first day', async () => {
  const { as, school, contextHash, contentHash, edit, managers, events, shown } = await workshop({
    dates: [],
  });
  const student = as(STUDENT);
  await student.posts.checkInToEvent({ contextHash, status: 'GOING' });
  await student.posts.likePost({ contextHash });
  await as(TEACHER).comments.addComment({ contextHash, text: 'See you there' });
  const membershipList = { listType: 'CONTENT_MANAGER', contextHash, members: [TEACHER] };
  await managers.updateMembershipList({ membershipList });
  const [photo] = photosOf(school).values();
  addPhoto(school, { ...photo!, uuid: 'of-workshop', contents: [contentHash] });

  await edit(contentHash, { additionalDates: [inDays(2)] });
  expect(shown()).toEqual([FIRST, FIRST, SECOND]);
  expect(photosOf(school).get('of-workshop')!.contents).toEqual([`${contentHash}-0`]);
  for (const hash of [contextHash, `${contextHash}-1`]) {
    const counts = await as(TEACHER).events.getEventManagementInfo({ contextHash: hash });
    expect(counts).toMatchObject({ managerCount: 1, goingCount: Number(hash === contextHash) });
  }
  // Earlier links and invitations open the first day.
  const opened = await student.views.loadContent({ contentContextHash: [{ value: contextHash }] });
  expect(opened.content[0]).toMatchObject({
    contentContextHash: { value: `${contextHash}-0` },
    view: { value: { likeCount: 1, commentCount: 1, goingCount: 1 } },
  });
  // A moderator who opens the event while an edit is blocked still reaches its first day.
  await edit(contentHash, { title: text('A rudeword') });
  const liked = as(PRINCIPAL).posts.likePost({ contextHash });
  await expect(liked).resolves.toBeDefined();
  await events.cancelEvent({ contentHash: `${contentHash}-0` });
  const answer = await student.posts.checkInToEvent({ contextHash, status: 'GOING' });
  expect(answer.errorMessage).toBe('This event was cancelled.');
});

test('a new date for a cancelled event takes place, unless all of it is cancelled again', async () => {
  const { contentHash, edit, events, shown } = await workshop({ dates: [] });
  const days = () => shown().slice(1);
  await events.cancelEvent({ contentHash });
  await edit(contentHash, { additionalDates: [inDays(2)] });
  expect(days()).toEqual([`${FIRST} cancelled`, SECOND]);
  await edit(contentHash, { eventLocation: text('Gym') });
  expect(days()).toEqual(['Workshop Gym 1 TEACHER cancelled', 'Workshop Gym 2 TEACHER']);
  await events.cancelEvent({ contentHash });
  expect(days()).toEqual([1, 2].map(date => `Workshop Gym ${date} TEACHER cancelled`));
});

test('the feed lists the days in their order, also one that is added later', async () => {
  const { content, edit, events, school, series } = await workshop({ dates: [4] });
  const { contentHash } = await events.new({ title: 'Newer event' });
  await content.addContent({ contentHash });
  await edit(series, { additionalDates: [{ ...inDays(4), contentId: 1 }, inDays(3)] });
  const feed = feedSource(school).find(school.people.get(STUDENT)!, undefined);
  const unpinned = feed.filter(({ pinEnd }) => !pinEnd).slice(0, 4);
  expect(unpinned.map(one => one.content.hash)).toEqual([
    contentHash,
    ...[0, 2, 1].map(id => `${series}-${id}`),
  ]);
});

test('what was deleted before anybody saw it is on top of the feed with all of its days', async () => {
  const { cleanup, content, events, publish, school } = await workshop({ dates: [] });
  const { contentHash } = await events.new({
    title: 'Play',
    ...inDays(8),
    additionalDates: [inDays(9)],
  });
  const { contentContextHash: value } = await content.addContent({
    contentHash,
    contentStartDateTime: inDays(1).eventStart,
  });
  await cleanup.delete({ query: { case: 'contentContextHash', value } });
  clock.advance(3 * 24 * 3_600_000);
  const newer = await events.new({ title: 'Newer event' });
  await content.addContent({ contentHash: newer.contentHash });
  clock.advance(3_600_000);
  await publish(value);
  const feed = feedSource(school).find(school.people.get(STUDENT)!, undefined);
  const unpinned = feed.filter(({ pinEnd }) => !pinEnd).slice(0, 3);
  expect(unpinned.map(one => one.content.hash)).toEqual([
    ...[0, 1].map(id => `${contentHash}-${id}`),
    newer.contentHash,
  ]);
});

test('a day keeps its own date of publishing when a blocked edit of the series is corrected', async () => {
  const { content, edit, events, school } = await workshop({ dates: [] });
  const { contentHash } = await events.new({
    title: 'Play',
    ...inDays(8),
    additionalDates: [9, 10].map(inDays),
  });
  const { contentContextHash } = await content.addContent({
    contentHash,
    contentStartDateTime: inDays(2).eventStart,
  });
  for (const [id, days] of [1, 5].entries()) {
    await content.moveContent({
      contentContextHash: `${contentContextHash}-${id + 1}`,
      contentStartDateTime: { newDateTime: inDays(days).eventStart },
    });
  }
  await edit(contentHash, { title: text('A rudeword') });
  clock.advance(3 * 24 * 3_600_000);
  await edit(contentHash, { title: text('Musical') });
  const { placements } = contentStore(school);
  const dates = [0, 1, 2].map(id => placements.get(`${contentContextHash}-${id}`)!.publishAt);
  expect(dates).toEqual([2, 1, 5].map(days => addDays(SCHOOL_MORNING, days)));
});

test('no date can be added while the event as a whole is blocked', async () => {
  const { day, edit, series, shown } = await workshop();
  await edit(series, { title: text('A rudeword') });
  const adding = edit(day(1), { title: text('Lab'), additionalDates: [inDays(6)] });
  await expect(adding).rejects.toMatchObject({ code: Code.FailedPrecondition });
  expect(shown()).toEqual(['blocked', FIRST, SECOND, THIRD]);
});

test('a new event never takes over the check-in reason of something else', async () => {
  const { events, school } = await workshop();
  const lateArrival = findReason(school, 1);
  await events.new({ title: 'Chess', eventReasonId: lateArrival.id });
  expect(findReason(school, lateArrival.id)).toEqual(lateArrival);
});

test('the form of a series shows when a moved day is', async () => {
  const { day, edit, events, series } = await workshop();
  await edit(day(1), { eventStart: { newDateTime: inDays(5).eventStart } });
  const info = await events.getInfo({ query: { case: 'contentHash', value: series } });
  const dates = [info, ...info.additionalDates].map(one => fromDateTimeUtc(one.eventStart!));
  expect(dates).toEqual([1, 5, 3].map(days => addDays(SCHOOL_MORNING, days)));
});

test('the form of a series lacks its deleted first day, which can still be published again', async () => {
  const { cleanup, contextHash, edit, events, publish, series, shown } = await workshop();
  const query = { case: 'contentContextHash', value: `${contextHash}-0` } as const;
  await cleanup.delete({ query });
  const info = await events.getInfo({ query: { case: 'contentHash', value: series } });
  expect([info.eventStart, info.additionalDates.length]).toEqual([undefined, 2]);
  await edit(series, { eventLocation: text('Gym') });
  await publish(`${contextHash}-0`);
  expect(shown()).toEqual([1, 1, 2, 3].map(date => `Workshop Gym ${date} TEACHER`));
});

test('the points of somebody who is removed go, also if the event got further dates meanwhile', async () => {
  const { as, contentHash, contextHash, edit, events, school } = await workshop({ dates: [] });
  await edit(contentHash, { points: { newInt32: 5 } });
  const query = { case: 'contentHash', value: contentHash } as const;
  const { eventReasonId: checkinReasonId } = await events.getInfo({ query });
  await as(PRINCIPAL).checkins.checkin({ checkinReasonId, peopleHashes: [STUDENT] });
  const earned = () => allEntries(school).filter(one => one.reason === 'Workshop').length;
  expect(earned()).toBe(1);
  await edit(contentHash, { additionalDates: [inDays(2)] });
  await events.removePeopleFromEvent({ contextHash: `${contextHash}-0`, personHash: [STUDENT] });
  expect(earned()).toBe(0);
});

test('a title with "&" is handed on as plain text', async () => {
  const { edit, contentHash, contextHash, school } = await workshop({ dates: [] });
  await edit(contentHash, { title: text('Arts &amp; Crafts') });
  const placement = contentStore(school).placements.get(contextHash) as Placement<EventData>;
  const { eventReasonId } = placement.content.data.info;
  expect(findReason(school, eventReasonId).name).toBe('Arts & Crafts');
  const student = school.people.get(STUDENT)!;
  expect(feedSource(school).rules!['query']!(placement, 'arts & crafts', student)).toBe(true);
});

test('people are told once of their invitation, when they can open the event', async () => {
  const { content, edit, events, contextHash, contentHash, school } = await workshop({ dates: [] });
  const publishOn = (days: number) =>
    content.moveContent({
      contentContextHash: contextHash,
      contentStartDateTime: { newDateTime: inDays(days).eventStart },
    });
  const DAY = 24 * 3_600_000;
  const invitations = () =>
    inboxOf(school, school.people.get(STUDENT)!)
      .filter(({ body }) => body === 'Workshop')
      .map(({ action }) => action.value);
  await edit(contentHash, { eventStart: { newDateTime: inDays(4).eventStart } });
  await publishOn(2);
  await events.invitePeople({ contextHash, personHash: [STUDENT] });
  await edit(contentHash, { additionalDates: [inDays(5)] });
  clock.advance(DAY);
  expect(invitations()).toEqual([]);
  clock.advance(DAY);
  expect(invitations()).toMatchObject([{ contentContextHash: `${contextHash}-0` }]);
  await publishOn(3);
  clock.advance(DAY);
  expect(invitations()).toHaveLength(1);
  await events.cancelEvent({ contentHash: `${contentHash}-0` });
  expect(invitations()).toEqual([]);
});

test.each<[boolean, string, number[]]>([
  [false, 'a cancelled event', []],
  [true, 'an event of which one day was cancelled', [2]],
])('sends the mail (%s) about %s once it is published', async (isSent, _what, dates) => {
  const { content, contextHash, day, emails, events, school, series } = await workshop({ dates });
  await content.moveContent({
    contentContextHash: contextHash,
    contentStartDateTime: { newDateTime: inDays(1).eventStart },
  });
  await emails.send({ contentHash: series });
  await events.cancelEvent({ contentHash: dates.length ? day(1) : series });
  clock.advance(24 * 3_600_000);
  expect(outbox(school.region).some(({ link }) => link?.includes(contextHash))).toBe(isSent);
});

test('the QR code of a series checks people in on the day that is on', async () => {
  const { as, events, series } = await workshop();
  const { eventReasonId: checkinReasonId } = await events.getInfo({
    query: { case: 'contentHash', value: series },
  });
  const scan = async () =>
    (await as(STUDENT).checkins.selfCheckIn({ checkinReasonId, bypassCode: true })).errorMessage;
  expect(await scan()).toMatch(/^Check in opens an hour before/);
  clock.advance(2 * 24 * 3_600_000);
  expect(await scan()).toBe('');
});
