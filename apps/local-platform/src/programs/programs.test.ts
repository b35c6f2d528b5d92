// @vitest-environment jsdom
import { create } from '@bufbuild/protobuf';
import { Code } from '@connectrpc/connect';
import { addDays } from 'date-fns/addDays';
import { expect, it, vi } from 'vitest';
import { toDate, toDateTime } from '#domain/date/proto-date-converters.ts';
import { ChallengeInfoSchema } from '#generated/challenge';
import { Content } from '#generated/services/content';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { ContentFeed } from '#generated/services/content_feed';
import { ContentReportManager } from '#generated/services/content_report_manager';
import { Event } from '#generated/services/event';
import { Poll } from '#generated/services/poll';
import { Post } from '#generated/services/post';
import { Program } from '#generated/services/program';
import { ProgramStreamManager } from '#generated/services/program_stream_manager';
import { SorlaContent } from '#generated/services/sorla_content';
import { VideoInfoSchema } from '#generated/video';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { createClientStreamControl } from '#wire/live-list/create-client-stream-control.ts';
import { type ChallengeData, challengeKind, newChallenge } from '../challenges/challenge.ts';
import { findReason } from '../checkin/reasons.ts';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { contentCleanup, contentMetadata } from '../content/content-calls.ts';
import { contentFeed } from '../content/content-feed.ts';
import { contentStore, placementsOf, save } from '../content/content-store.ts';
import { eventAuthoring } from '../events/event-authoring.ts';
import { eventCalls } from '../events/event-calls.ts';
import type { EventData } from '../events/event-data.ts';
import { assets } from '../file-upload/assets.ts';
import { contentReportManager } from '../moderation/content-report-manager.ts';
import { pollAuthoring } from '../polls/poll-authoring.ts';
import type { PollData } from '../polls/poll.ts';
import { postService } from '../posts/post.ts';
import type { School } from '../school.ts';
import { testPlatform } from '../test-platform.ts';
import { videoKind, videoPathOf } from '../videos/video.ts';
import { programCalls } from './program-calls.ts';
import { programStreams } from './program-streams.ts';
import { addContext } from './program-content.ts';
import { programContexts, requireProgram } from './programs.ts';
import './seed-programs.ts';
import { sorlaPrograms } from './sorla-programs.ts';

const DAY = 24 * 60 * 60 * 1000;
const onDay = (day: number) => ({ offset: BigInt((day - 1) * DAY), relativeOffset: true });

function setUp() {
  const services = [
    ...[contentCleanup, contentFeed, contentMetadata, contentReportManager, postService],
    ...[eventAuthoring, eventCalls, pollAuthoring, programCalls, programStreams, sorlaPrograms],
  ];
  const { school, transportFor } = testPlatform(services, {
    caller: 'robin-vale',
    now: SCHOOL_MORNING,
  });
  const as = (person: string) => {
    const transport = transportFor(person);
    return {
      programs: grpcClient(Program, transport),
      sorla: grpcClient(SorlaContent, transport),
      events: grpcClient(Event, transport),
      polls: grpcClient(Poll, transport),
      posts: grpcClient(Post, transport),
      cleanup: grpcClient(ContentCleanup, transport),
      metadata: grpcClient(Content, transport),
      reports: grpcClient(ContentReportManager, transport),
      streams: grpcClient(ProgramStreamManager, transport),
      async feed() {
        const { items } = await grpcClient(ContentFeed, transport).getContentFeed({ limit: 200 });
        return items.flatMap(({ item }) =>
          item?.view.case === 'shortCard' ? [item.view.value.title] : [],
        );
      },
    };
  };
  return {
    school,
    as,
    admin: as('robin-vale'),
    owner: as('helen-marchetti'),
    student: as('leila-haddad'),
  };
}

/** Creates an active program. Its posts have the names of their days. */
async function createProgram({ posts, programs }: ReturnType<typeof setUp>['admin']) {
  const { contentHash: programHash } = await programs.new({
    title: 'Reading',
    permittedRoleType: ['OWNER'],
  });
  const add = async (day: number) => {
    const { contentHash } = await posts.new({ title: `Day ${day}` });
    await programs.addContent({ programHash, contentHash, contentStartPosition: onDay(day) });
    return contentHash;
  };
  return { programHash, add, hashes: [await add(1), await add(3)] };
}

it('brings its content into the feed day by day, follows changes, and takes it out again', async () => {
  const { school, admin, owner, student } = setUp();
  const { programHash, add, hashes } = await createProgram(admin);
  const programStartDate = toDate(clock.now());
  const start = { programHash, programStartDate };
  await expect(owner.sorla.addProgram(start)).rejects.toMatchObject({
    code: Code.PermissionDenied,
  });
  // A program needs its pictures before it can be activated.
  const active = {
    contentHash: programHash,
    permittedRoleType: ['OWNER'],
    active: { newBool: true },
  };
  await expect(admin.programs.update(active)).rejects.toMatchObject({ code: Code.InvalidArgument });
  requireProgram(school.region, programHash).info.active = true;

  const { programContextHash } = await owner.sorla.addProgram(start);
  await expect(owner.sorla.addProgram(start)).rejects.toMatchObject({ code: Code.AlreadyExists });
  expect(await student.feed()).toContain('Day 1');
  expect(await student.feed()).not.toContain('Day 3');
  clock.advance(2 * DAY);
  expect(await student.feed()).toContain('Day 3');

  await admin.programs.moveContent({
    programHash,
    contentHash: hashes[1]!,
    contentStartPosition: onDay(9),
  });
  await add(2);
  await admin.programs.removeContent({ programHash, contentHash: hashes[0]! });
  const feed = await student.feed();
  expect(['Day 1', 'Day 2', 'Day 3'].map(title => feed.includes(title))).toEqual([
    false,
    true,
    false,
  ]);

  await owner.sorla.removeProgram({ programContextHash });
  expect(await student.feed()).not.toContain('Day 2');
});

it('copies its content into another Sorla, where edits follow', async () => {
  const { school, admin } = setUp();
  const { programHash, hashes } = await createProgram(admin);
  const other = school.region.schools[1]!;
  const context = { hash: 'elsewhere', programHash, startDay: addDays(clock.now(), -1) };
  addContext(other, requireProgram(school.region, programHash), context);

  await admin.posts.update({ contentHash: hashes[0]!, title: { newString: 'Changed' } });
  const { contents } = contentStore(other);
  expect(contents.get(hashes[0]!)?.data).toMatchObject({ title: 'Changed' });
  expect((await admin.programs.getSorlas({ programHash })).sorla).toHaveLength(1);

  await admin.cleanup.delete({ query: { case: 'contentHash', value: programHash } });
  expect(programContexts(other).size).toBe(0);
  await expect(admin.programs.getInfo({ programHash })).rejects.toMatchObject({
    code: Code.NotFound,
  });
  expect(await admin.programs.getInfo({ programHash, includeDeleted: true })).toMatchObject({
    title: 'Reading',
  });
});

it("keeps another Sorla's votes for the choices of a poll that stay", async () => {
  const { school, admin } = setUp();
  const { programHash } = await createProgram(admin);
  const choices = (...ids: number[]) => ({
    case: 'listPollChoices' as const,
    value: { choice: ids.map(choiceId => ({ choiceId, choiceText: 'Yes' })) },
  });
  const poll = { question: 'Lake?', pollStyleId: 1, pollChoices: choices(0, 0, 0) };
  const { contentHash } = await admin.polls.new(poll);
  await admin.programs.addContent({ programHash, contentHash, contentStartPosition: onDay(1) });
  const other = school.region.schools[1]!;
  const context = { hash: 'elsewhere', programHash, startDay: addDays(clock.now(), -1) };
  addContext(other, requireProgram(school.region, programHash), context);
  const answers = () => (contentStore(other).contents.get(contentHash)!.data as PollData).answers;
  answers().set('ann', 1).set('ben', 3);

  await admin.polls.update({ contentHash, pollChoices: choices(1, 2) });
  expect([...answers()]).toEqual([['ann', 1]]);
});

it('gives another Sorla the file of a video, and a challenge without the people invited here', async () => {
  const { school, admin } = setUp();
  const { programHash } = await createProgram(admin);
  const author = { hash: 'robin-vale' };
  const file = { type: 'video/webm', bytes: new Uint8Array([1]) };
  assets(school).set(videoPathOf('fair'), file);
  const video = save(school, videoKind, author, create(VideoInfoSchema, { cloudflareUid: 'fair' }));
  const challenge = save(school, challengeKind, author, newChallenge(create(ChallengeInfoSchema)));
  for (const { hash: contentHash } of [video, challenge]) {
    await admin.programs.addContent({ programHash, contentHash, contentStartPosition: onDay(1) });
  }
  const other = school.region.schools[1]!;
  const context = { hash: 'elsewhere', programHash, startDay: addDays(clock.now(), -1) };
  addContext(other, requireProgram(school.region, programHash), context);
  expect(assets(other).get(videoPathOf('fair'))).toBe(file);

  challenge.data.invited.set('ann', clock.now());
  const copy = contentStore(other).contents.get(challenge.hash)!.data as ChallengeData;
  expect(copy.invited.size).toBe(0);
});

it('gives another Sorla its own check-in reasons, and brings changes to each day there', async () => {
  const { school, admin } = setUp();
  const { programHash } = await createProgram(admin);
  const other = school.region.schools[1]!;
  const day = (days: number) => ({ eventStart: toDateTime(addDays(clock.now(), days)) });
  const { contentHash } = await admin.events.new({
    ...{ title: 'Fair', ...day(1), additionalDates: [day(2), day(3)] },
  });
  await admin.programs.addContent({ programHash, contentHash, contentStartPosition: onDay(1) });
  await admin.events.cancelEvent({ contentHash: `${contentHash}-1` });

  const context = { hash: 'elsewhere', programHash, startDay: addDays(clock.now(), -1) };
  addContext(other, requireProgram(school.region, programHash), context);
  const infos = (sorla = other) =>
    [0, 1, 2].map(id => {
      const { data } = contentStore(sorla).contents.get(`${contentHash}-${id}`)!;
      return (data as EventData).info;
    });
  expect(infos().map(one => one.cancelled)).toEqual([false, true, false]);

  await admin.events.cancelEvent({ contentHash: `${contentHash}-2` });
  const { contentContextHash } = await admin.events.update({
    contentHash,
    title: { newString: 'A rudeword fair' },
  });
  expect(infos().map(one => one.title)).toEqual(['Fair', 'Fair', 'Fair']);
  // A Sorla that gets the program now has the event only when it is published.
  const late = school.region.schools[2]!;
  addContext(late, requireProgram(school.region, programHash), { ...context, hash: 'late' });
  await admin.reports.override({ contextHash: contentContextHash });
  for (const sorla of [other, late]) {
    expect(infos(sorla)).toMatchObject([
      { title: 'A rudeword fair', cancelled: false },
      { title: 'A rudeword fair', cancelled: true },
      { title: 'A rudeword fair', cancelled: true },
    ]);
  }
  for (const { title, eventReasonId } of infos()) {
    expect(findReason(other, eventReasonId)).toMatchObject({ name: title, sorlaId: other.id });
  }
});

it('deletes a day of an event in every Sorla, also in those that get the program later', async () => {
  const { school, admin } = setUp();
  const { programHash } = await createProgram(admin);
  const program = requireProgram(school.region, programHash);
  const [, other, late] = school.region.schools;
  const day = (days: number) => ({ eventStart: toDateTime(addDays(clock.now(), days)) });
  const { contentHash } = await admin.events.new({
    ...{ title: 'Fair', ...day(1), additionalDates: [day(2), day(3)] },
  });
  await admin.programs.addContent({ programHash, contentHash, contentStartPosition: onDay(1) });
  const startDay = addDays(clock.now(), -1);
  for (const sorla of [school, other!]) {
    addContext(sorla, program, { hash: `in-${sorla.hash}`, programHash, startDay });
  }
  /** The days in the Sorla's feed. */
  const daysIn = (sorla: School) =>
    [0, 1, 2].filter(id => {
      const content = contentStore(sorla).contents.get(`${contentHash}-${id}`)!;
      const inFeed = placementsOf(sorla, content).filter(({ owner }) => owner.type === 'sorla');
      return inFeed.some(({ state }) => state === 'live');
    });
  expect([daysIn(school), daysIn(other!)]).toEqual([
    [0, 1, 2],
    [0, 1, 2],
  ]);

  const shown = contentStore(school).contents.get(`${contentHash}-1`)!;
  const inFeed = placementsOf(school, shown).find(({ owner }) => owner.type === 'sorla')!;
  const query = { case: 'contentContextHash', value: inFeed.contextHash } as const;
  await admin.cleanup.delete({ query });
  addContext(late!, program, { hash: 'late', programHash, startDay });
  await admin.events.update({ contentHash, title: { newString: 'Spring fair' } });
  expect([school, other!, late!].map(daysIn)).toEqual([
    [0, 2],
    [0, 2],
    [0, 2],
  ]);
});

it('takes blocked content in once it is published anyway, and into each Sorla', async () => {
  const { school, admin, student } = setUp();
  const { programHash } = await createProgram(admin);
  const context = { hash: 'here', programHash, startDay: clock.now() };
  addContext(school, requireProgram(school.region, programHash), context);

  const { contentHash } = await admin.posts.new({ title: 'A flagme day' });
  const request = { programHash, contentHash, contentStartPosition: onDay(1) };
  const answer = await admin.programs.addContent(request);
  expect(answer.moderationResult?.allPassed).toBe(false);
  // The page was reloaded before the answer arrived.
  expect(await admin.programs.addContent(request)).toEqual(answer);
  const program = requireProgram(school.region, programHash);
  expect(program.items).toHaveLength(2);

  const query = { case: 'contentHash', value: contentHash } as const;
  const { contentContextHash: contextHash } = await admin.metadata.getContentMetadata({ query });
  await admin.reports.override({ contextHash });
  expect(program.items).toHaveLength(3);
  expect(await student.feed()).toContain('A flagme day');

  const title = { newString: 'A rudeword day' };
  const edited = await admin.posts.update({ contentHash, title });
  expect(await student.feed()).not.toContain('A rudeword day');
  // Another Sorla gets the program while the edit is blocked.
  const other = school.region.schools[1]!;
  addContext(other, requireProgram(school.region, programHash), { ...context, hash: 'elsewhere' });
  await admin.reports.override({ contextHash: edited.contentContextHash });
  expect(await student.feed()).toContain('A rudeword day');
  const { contents } = contentStore(other);
  const places = placementsOf(other, contents.get(contentHash)!);
  expect(places.map(({ state }) => state)).toEqual(['live', 'live']);
});

it('lets owners neither write programs nor change what one brought', async () => {
  const { owner } = setUp();
  const programHash = 'kindness-weeks';
  const contentHash = 'kindness-weeks-1';
  const query = { case: 'contentHash', value: contentHash } as const;
  const calls = [
    owner.programs.new({ title: 'Mine' }),
    owner.programs.update({ contentHash: programHash }),
    owner.programs.addContent({ programHash, contentHash }),
    owner.programs.moveContent({ programHash, contentHash }),
    owner.programs.removeContent({ programHash, contentHash }),
    owner.posts.update({ contentHash, title: { newString: 'Mine' } }),
    owner.cleanup.delete({ query }),
    owner.cleanup.delete({ query: { case: 'contentHash', value: programHash } }),
  ];
  for (const { status, reason } of (await Promise.allSettled(calls)) as PromiseRejectedResult[]) {
    expect([status, reason]).toMatchObject(['rejected', { code: Code.PermissionDenied }]);
  }
  expect(await owner.metadata.getContentMetadata({ query })).toMatchObject({ typeString: 'post' });
});

it.each([
  ['robin-vale', 4, {}],
  ['helen-marchetti', 3, {}],
  // Leaves out the inactive program and the one that the Sorla already uses.
  ['robin-vale', 2, { active: true }],
])('lists for %s %i programs, filtered by %j', async (person, count, filter) => {
  const { streams } = setUp().as(person);
  const { streamPrograms, streamProgramsControl } = streams;
  const list = createClientStreamControl(streamProgramsControl, streamPrograms, filter);
  list.seekFront();
  await vi.waitFor(() => expect(list.frontExhausted()).toBe(true));
  expect(list.entries()).toHaveLength(count);
  list.close();
});
