/*
 * Runs the authoring services for polls, posts, events, text messages and videos through their
 * clients, on a platform whose clock stands at a school morning. The principal is the default
 * caller, and `transportFor` gives the transport of another person. Most tests create content,
 * place it with `addContent` if they need it in the feed, and then read back the result or the
 * school's own state. Videos take a further path, through an upload that comes before the content.
 */
import { Code, type Transport, createClient } from '@connectrpc/connect';
import { expect, test, vi } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { Announcement } from '#generated/services/announcement';
import { Event } from '#generated/services/event';
import { FullGraphic } from '#generated/services/full_graphic';
import { Poll } from '#generated/services/poll';
import { PollAnswer } from '#generated/services/poll_answer';
import { Post } from '#generated/services/post';
import { SmsMessage } from '#generated/services/sms_message';
import { SorlaContent } from '#generated/services/sorla_content';
import { Video } from '#generated/services/video';
import { announcementService } from '../announcements/announcement.ts';
import { SCHOOL_MORNING } from '../clock.ts';
import { eventAuthoring } from '../events/event-authoring.ts';
import { fullGraphicService } from '../graphics/full-graphic.ts';
import { assets } from '../file-upload/assets.ts';
import { drawGarden, storeSvg } from '../home/seed-pictures.ts';
import { outbox } from '../outbox.ts';
import { allEntries } from '../points/ledger.ts';
import { pollAuthoring } from '../polls/poll-authoring.ts';
import { pollAnswer } from '../polls/poll-calls.ts';
import { postService } from '../posts/post.ts';
import { smsMessageService } from '../sms/sms-message.ts';
import type { School } from '../school.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { videoAuthoring } from '../videos/video-authoring.ts';
import { videoPathOf } from '../videos/video.ts';
import { checkVideo, createUpload, receiveVideo } from '../videos/video-host.ts';
import { sorlaContent } from './placement-calls.ts';

const SERVICES = [
  ...[announcementService, eventAuthoring, pollAuthoring, pollAnswer],
  ...[smsMessageService, sorlaContent, videoAuthoring, postService, fullGraphicService],
];
const [PRINCIPAL, TEACHER, THEO] = ['helen-marchetti', 'clara-whitlock', 'theo-lindqvist'];
const byHash = (value: string) => ({ query: { case: 'contentHash', value } as const });
/**
 * A choice with the ID 0 is a new one, which gets its number from the service. A choice with
 * another ID is an existing one that stays, perhaps with a new text.
 */
const list = (...choices: [number, string][]) => ({
  case: 'listPollChoices' as const,
  value: { choice: choices.map(([choiceId, choiceText]) => ({ choiceId, choiceText })) },
});

const platform = () => testPlatform(SERVICES, { caller: PRINCIPAL, now: SCHOOL_MORNING });

test.each<[string, string, Code, (transport: Transport) => Promise<unknown>]>([
  [
    'a student announces something',
    THEO,
    Code.PermissionDenied,
    transport => createClient(Announcement, transport).new({ title: 'Party' }),
  ],
  [
    'a headline is too long',
    PRINCIPAL,
    Code.InvalidArgument,
    transport => createClient(Announcement, transport).new({ title: 'a'.repeat(256) }),
  ],
  [
    'a headline is blank',
    PRINCIPAL,
    Code.InvalidArgument,
    transport => createClient(Announcement, transport).new({ title: ' &nbsp; ' }),
  ],
  [
    'a post is blank',
    PRINCIPAL,
    Code.InvalidArgument,
    transport => createClient(Post, transport).new({ title: ' ', body: '<p>&nbsp;<br></p>' }),
  ],
  [
    "a group's owner publishes a full graphic",
    TEACHER,
    Code.PermissionDenied,
    transport => createClient(FullGraphic, transport).new({ fullGraphicAsset: 'any.png' }),
  ],
  [
    'the school sends no texts',
    PRINCIPAL,
    Code.PermissionDenied,
    transport => createClient(SmsMessage, transport).new({ message: 'Hello' }),
  ],
  [
    'a poll has one choice',
    PRINCIPAL,
    Code.InvalidArgument,
    transport =>
      createClient(Poll, transport).new({
        question: 'Where?',
        pollStyleId: 1,
        pollChoices: list([0, 'Here']),
      }),
  ],
  [
    'a teacher without the right uploads a video',
    TEACHER,
    Code.PermissionDenied,
    transport => createClient(Video, transport).newCloudflareUploadUrl({}),
  ],
])('refuses when %s', async (_, caller, code, call) => {
  // A new platform for each row keeps the refusals independent of each other.
  await expect(call(platform().transportFor(caller))).rejects.toMatchObject({ code });
});

test('a poll keeps only the votes for choices that stay, and gives its points once', async () => {
  const { school, transport, transportFor } = platform();
  const polls = createClient(Poll, transport);
  const { contentHash } = await polls.new({
    question: 'Where?',
    pollStyleId: 1,
    points: 5,
    pollChoices: list([0, 'Lake'], [0, 'Museum'], [0, 'Fair']),
  });
  const { contentContextHash } = await createClient(SorlaContent, transport).addContent({
    contentHash,
  });
  const vote = (person: string, pollChoiceId: number) =>
    createClient(PollAnswer, transportFor(person)).set({
      pollContentContextHash: contentContextHash,
      pollChoiceId,
    });
  // The new choices were numbered from 1, so the teacher votes for the museum and Theo for the
  // fair.
  await vote(TEACHER, 2);
  await vote(THEO, 3);

  // The first update drops choice 3 and with it Theo's vote, and renames choice 2, which keeps the
  // teacher's. The second drops choice 1 and adds the zoo, which becomes 4: the numbers 1 and 3
  // aren't given again, or an old vote could count for a new choice.
  await polls.update({ contentHash, pollChoices: list([1, 'Lake'], [2, 'The museum']) });
  await polls.update({ contentHash, pollChoices: list([0, 'Zoo'], [2, 'The museum']) });
  const { pollChoices } = await polls.getInfo(byHash(contentHash));
  expect(pollChoices.value).toMatchObject({
    choice: [
      { choiceId: 4, choiceText: 'Zoo' },
      { choiceId: 2, choiceText: 'The museum' },
    ],
  });
  // The teacher's vote and this one make 2. Theo's vote for the fair no longer counts.
  expect(await vote(PRINCIPAL, 2)).toMatchObject({ totalCount: 2, pollChoiceCount: { 2: 2 } });
  // Theo votes a second time after losing his first vote, but must not earn the points again, so
  // the ledger has one entry for each of the three voters.
  await vote(THEO, 4);
  const points = allEntries(school).filter(({ source }) => source === `poll:${contentHash}`);
  expect(points.map(({ personHash }) => personHash)).toEqual([TEACHER, THEO, PRINCIPAL]);
});

test('a poll changes its type until somebody has answered', async () => {
  const { transport } = platform();
  const polls = createClient(Poll, transport);
  const emotive = { case: 'emotivePollChoices' as const, value: {} };
  const { contentHash } = await polls.new({
    question: 'Where?',
    pollStyleId: 1,
    pollChoices: emotive,
  });
  const { contentContextHash } = await createClient(SorlaContent, transport).addContent({
    contentHash,
  });
  // Nobody has answered yet, so the type may still change from emotive to a list.
  await polls.update({ contentHash, pollChoices: list([0, 'Lake'], [0, 'Museum']) });
  const { pollChoices } = await polls.getInfo(byHash(contentHash));
  expect(pollChoices.case).toBe('listPollChoices');

  const answer = { pollContentContextHash: contentContextHash, pollChoiceId: 1 };
  // A single answer is enough to fix the type, as its choice ID would mean nothing in a poll of
  // another type.
  await createClient(PollAnswer, transport).set(answer);
  await expect(polls.update({ contentHash, pollChoices: emotive })).rejects.toMatchObject({
    code: Code.FailedPrecondition,
  });
});

test('line breaks do not count as characters', async () => {
  const posts = createClient(Post, platform().transport);
  // Two halves make exactly 5000 letters, which pass although a paragraph break lies between them.
  // One letter more is refused, so the break itself isn't counted.
  const half = 'a'.repeat(2500);
  await posts.new({ body: `<p>${half}</p><p>${half}</p>` });
  await expect(posts.new({ body: `<p>${half}</p><p>${half}b</p>` })).rejects.toMatchObject({
    code: Code.InvalidArgument,
  });
});

test('event times arrive on the local clock and are read in UTC, over a change of the clocks', async () => {
  // The time zone has to be set before the dates are made, since `new Date(2026, 2, 7, 20)` reads
  // its numbers as local time. Month 2 is March.
  vi.stubEnv('TZ', 'America/New_York');
  const events = createClient(Event, platform().transport);
  const [start, end] = [new Date(2026, 2, 7, 20), new Date(2026, 2, 8, 20)];
  const { contentHash } = await events.new({
    title: 'Sleepover',
    eventStart: toDateTime(start),
    eventEnd: toDateTime(end),
  });
  const { eventStart, eventEnd } = await events.getInfo(byHash(contentHash));
  // The clocks go forward in the night between the two dates. 20:00 on March 7 is five hours
  // behind UTC, so it is 01:00 on March 8, or 3600 seconds into the day. 20:00 on March 8 is four
  // hours behind, so it is midnight on March 9, or 0 seconds. The expected `seconds` are one
  // higher than both.
  expect(eventStart).toMatchObject({ month: 3, day: 8, seconds: 3601 });
  expect(eventEnd).toMatchObject({ month: 3, day: 9, seconds: 1 });
  vi.unstubAllEnvs();
});

test('a text message goes to everybody who sees it', async () => {
  const { school, transport } = platform();
  // Without this setting, creating a text message is refused, as the table above checks.
  sorlaSettings(school).settings.ENABLE_SMS = true;
  const { contentHash } = await createClient(SmsMessage, transport).new({ message: 'Snow day' });
  // Creating the message sends nothing yet; it goes out when `addContent` places it. The newest
  // message is the first in the outbox, which must already hold another one here.
  expect(outbox(school.region)[0]!.text).not.toBe('Snow day');
  await createClient(SorlaContent, transport).addContent({ contentHash });
  expect(outbox(school.region)[0]!.text).toBe('Snow day');
});

function startUpload(school: School) {
  const { uploadUrl, uid } = createUpload(school, PRINCIPAL);
  // Builds a new request for each call, because the body of a request can be read just once. The
  // upload URL is a path, and `Request` needs a full address.
  const send = () => {
    const body = new FormData();
    body.set('file', new File(['frames'], 'fair.webm', { type: 'video/webm' }));
    const request = new Request(`http://localhost${uploadUrl}`, { method: 'POST', body });
    return receiveVideo([school.region], request);
  };
  return { uid, send };
}

test('a video is uploaded once, and is ready at the third question', async () => {
  const { school } = platform();
  const { uid, send } = startUpload(school);
  // The array awaits the first upload before it starts the second, so the order of the two states
  // is certain.
  expect([(await send()).status, (await send()).status]).toEqual([200, 403]);
  // Somebody other than the uploader gets the same answer as for a video that doesn't exist, and
  // the question doesn't count towards the progress below.
  expect(() => checkVideo(school, uid, THEO)).toThrow('No such video');
  // Each question moves the progress on by a third, rounded down, so the three calls must run in
  // order.
  const states = [1, 2, 3].map(() => checkVideo(school, uid, PRINCIPAL).pctComplete);
  expect(states).toEqual([33, 66, 100]);
});

test('a video is ready once it is published, also shortly after its upload', async () => {
  const { school, transport } = platform();
  const { uid, send } = startUpload(school);
  await send();
  const videoThumbnail = storeSvg(school, 'fair', drawGarden(1));
  const video = { title: 'The fair', cloudflareUid: uid, videoThumbnail };
  // Nothing has asked for the progress before this, so publishing must itself finish the video and
  // store its file.
  await createClient(Video, transport).new(video);
  expect(assets(school).has(videoPathOf(uid))).toBe(true);
});
