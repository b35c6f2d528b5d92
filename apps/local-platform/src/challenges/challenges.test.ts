/*
 * Tests challenges and their responses through the real service clients, from publishing and
 * inviting to approval, rewards and deletion. Before each test, start builds a platform whose "as"
 * signs in a person and returns their clients, and whose publish creates and places a challenge as
 * the teacher. Time moves only when a test advances the clock, which is how due dates and
 * scheduled publishing are reached. Points and notifications are read straight from the school,
 * because the calls under test don't return them.
 */
import { Code, createClient } from '@connectrpc/connect';
import { beforeEach, expect, it } from 'vitest';
import { toDate, toDateTime } from '#domain/date/proto-date-converters.ts';
import { Challenge } from '#generated/services/challenge';
import { ChallengeResponse } from '#generated/services/challenge_response';
import { clock } from '../clock.ts';
import { CONTENT_SERVICES, contentPlatform } from '../content/testing/content-platform.ts';
import { assets } from '../file-upload/assets.ts';
import { groups, setRank } from '../groups/groups.ts';
import { drawGarden } from '../home/seed-pictures.ts';
import { documents } from '../hosted/documents.ts';
import { PRESENCE, pushMessagesOf } from '../notifications/notice-paths.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { archivePerson } from '../people/archive-person.ts';
import { allEntries } from '../points/ledger.ts';
import { challengeService } from './challenge-calls.ts';
import { challengeResponseService } from './response-calls.ts';
import './seed-challenges.ts';

// This runs when the module loads, and so before beforeEach builds the first platform.
CONTENT_SERVICES.push(challengeService, challengeResponseService);

const DAY = 24 * 60 * 60 * 1000;
const TEACHER = 'clara-whitlock';
const OWNER = 'helen-marchetti';
const THEO = 'theo-lindqvist';
const AMARA = 'amara-okonkwo';
/** A student who owns a group. */
const INGRID = 'ingrid-halvorsen';
const PARENT = 'karin-lindqvist';

function start() {
  const { as, school } = contentPlatform();
  // This is the one upload that the tests store. Answers refer to it by default, and "b.svg" in
  // the table of refusals stands for a file that doesn't exist.
  assets(school).set('a.svg', {
    type: 'image/svg+xml',
    bytes: new TextEncoder().encode(drawGarden(1)),
  });
  function actor(personHash: string) {
    const { transport, ...clients } = as(personHash);
    const challenges = createClient(Challenge, transport);
    const responses = createClient(ChallengeResponse, transport);
    return {
      ...clients,
      challenges,
      responses,
      // The extra fields come last, so a test can replace the default body or picture, for
      // instance with an empty assetPath.
      answer: (ownerContextHash: string, more: object = {}) =>
        responses.new({ ownerContextHash, body: 'Here it is', assetPath: 'a.svg', ...more }),
      decide: (contextHash: string, approved: string, reasonDeclined = '') =>
        responses.approveOrDeclineResponse({ contextHash, approved, reasonDeclined }),
      /** Returns the author and state of each response that the person may read. */
      async read(
        value: string,
        method: 'streamResponses' | 'streamResponsesAdmin' = 'streamResponses',
      ) {
        const keyValues = { ownerContextHash: { values: { case: 'stringValue' as const, value } } };
        const info = { case: 'streamFilter' as const, value: { keyValues } };
        // The control call sets the filter and returns the id of the stream that the loop below
        // reads.
        const { streamId } = await responses[`${method}Control`]({ info });
        const found: string[][] = [];
        // The controller itself can serve as the call options, because its signal property is the
        // option that the client looks for.
        const abort = new AbortController();
        for await (const { itemMetadata, item } of responses[method](streamId!, abort)) {
          // A live list doesn't end by itself. The placeholder marks the point where the existing
          // responses have been sent, so reading stops there.
          if (itemMetadata?.placeholder) break;
          found.push([item!.authorPersonView!.personHash, item!.approved]);
        }
        // Ends the call on the server too, which would otherwise keep the list open.
        abort.abort();
        return found;
      },
    };
  }
  // Returns two hashes: contentHash names the challenge itself, and id names the place where it
  // was put. The same challenge can have several places, and people answer at a place.
  const publish = async (fields: object = {}, group = '') => {
    const { challenges, inSorla, inGroup } = actor(TEACHER);
    const { contentHash } = await challenges.new({ ...PHOTO, ...fields });
    const placed = group
      ? await inGroup.addContent({ contentHash, sorlaGroupHash: group })
      : await inSorla.addContent({ contentHash });
    return { contentHash, id: placed.contentContextHash };
  };
  const typesOf = (hash: string) =>
    notificationsOf(school, hash).map(({ notificationType }) => notificationType);
  // The prefix leaves out points from other sources. The entries aren't added up, so a double
  // reward would show as [25, 25] and not pass for a single one.
  const pointsFor = (hash: string) =>
    allEntries(school)
      .filter(({ personHash, source }) => personHash === hash && source?.startsWith('challenge:'))
      .map(({ points }) => points);
  return { as: actor, school, publish, typesOf, pointsFor };
}

/**
 * The defaults ask for approval and set no points, so a test that looks at points has to set them
 * itself.
 */
const PHOTO = {
  title: 'Spring',
  body: 'Take a photo',
  type: 'IMAGE',
  requiresApproval: true,
  badge: { case: 'badgeHash', value: 'badge-medal' },
} as const;

let platform: ReturnType<typeof start>;
// A fresh platform keeps the responses, points and invitations of one test out of the next.
beforeEach(() => void (platform = start()));

/**
 * Compares only the code of the error, not its message. The result has to be awaited, or the test
 * could end before the comparison.
 */
const fails = (call: Promise<unknown>, code: Code) => expect(call).rejects.toMatchObject({ code });

it('shows a response to others only once it is approved, and then rewards it once', async () => {
  const { as, publish, typesOf, pointsFor, school } = platform;
  const { id, contentHash } = await publish();
  const info = await as(TEACHER).challenges.getInfo({
    query: { case: 'contentHash', value: contentHash },
  });
  // Sends the answer of getInfo back as an update, so the fields that aren't named here keep their
  // values.
  await as(OWNER).challenges.update({ ...info, pointValue: 25 });
  // The writer claims approval in the request, but the next line shows that the response still
  // waits.
  const { contentContextHash } = await as(THEO).answer(id, { approved: 'APPROVED' });

  expect(await as(THEO).read(id)).toEqual([[THEO, 'PENDING']]);
  expect(await as(AMARA).read(id)).toEqual([]);
  // A waiting response mustn't show through the summary or the count either.
  expect(await as(AMARA).open(id)).toMatchObject({ responsesSummary: [], respondedPeopleCount: 0 });
  await fails(as(AMARA).likes.likePost({ contextHash: contentContextHash }), Code.NotFound);
  // Amara can't see the response, so it doesn't exist for her. Theo sees his own and is told that
  // he may not decide.
  await fails(as(AMARA).decide(contentContextHash, 'APPROVED'), Code.NotFound);
  await fails(as(THEO).decide(contentContextHash, 'APPROVED'), Code.PermissionDenied);

  await as(TEACHER).decide(contentContextHash, 'APPROVED');
  // A second approval by somebody else must not pay the 25 points again.
  await as(OWNER).decide(contentContextHash, 'APPROVED');
  expect(await as(AMARA).read(id)).toEqual([[THEO, 'APPROVED']]);
  expect(pointsFor(THEO)).toEqual([25]);
  expect(typesOf(THEO)).toEqual(['BADGE_IMAGE_CHALLENGE', 'POINTS_IMAGE_CHALLENGE']);

  // Refusing after an approval takes the points back. The reason contains markup, which must
  // arrive escaped in the notification.
  await as(TEACHER).decide(contentContextHash, 'DENIED', 'Too <dark>');
  expect(pointsFor(THEO)).toEqual([]);
  expect(notificationsOf(school, THEO)[0]).toMatchObject({
    notificationType: 'CHALLENGE_RESPONSE_DENIED',
    body: 'Too &lt;dark&gt;',
    action: { value: { challengeContextHash: id } },
  });
});

it('lets a declined person answer again, in place of the response before', async () => {
  const { as, publish } = platform;
  const { id } = await publish();
  const first = await as(THEO).answer(id);
  // A response that still waits counts as an answer, so a second one is refused.
  await fails(as(THEO).answer(id), Code.AlreadyExists);
  await as(TEACHER).decide(first.contentContextHash, 'DENIED');
  // A declined response no longer counts as an answer, which opens the way for another.
  expect(await as(THEO).open(id)).toMatchObject({ hasResponded: false });
  await as(THEO).answer(id);
  // Even the list for managers contains just the new response, so the declined one was replaced
  // and not merely hidden from others.
  expect(await as(TEACHER).read(id, 'streamResponsesAdmin')).toEqual([[THEO, 'PENDING']]);
  expect(await as(THEO).open(id)).toMatchObject({ hasResponded: true });
});

it('approves the waiting responses once a challenge no longer asks for it', async () => {
  const { as, publish, pointsFor } = platform;
  const { id, contentHash } = await publish();
  const query = { case: 'contentHash', value: contentHash } as const;
  const info = { ...(await as(TEACHER).challenges.getInfo({ query })), pointValue: 25 };
  await as(OWNER).challenges.update(info);
  // Three responses end up in different states: Ingrid's is declined, Theo's waits, and Amara's is
  // blocked because of its wording.
  const declined = await as(INGRID).answer(id);
  await as(TEACHER).decide(declined.contentContextHash, 'DENIED');
  await as(THEO).answer(id);
  const blocked = await as(AMARA).answer(id, { body: 'A rudeword' });

  await as(OWNER).challenges.update({ ...info, requiresApproval: false });
  // The update approves the waiting response alone. The declined one stays declined, and the
  // blocked one stays out of the list.
  expect(await as('dele-adeyemi').read(id)).toEqual([[THEO, 'APPROVED']]);
  // Once it is released, the blocked response is approved and rewarded as well, since the
  // challenge no longer asks for approval.
  await as(OWNER).reports.override({ contextHash: blocked.contentContextHash });
  expect([THEO, AMARA, INGRID].map(pointsFor)).toEqual([[25], [25], []]);
});

it('takes back the points and the badge of a deleted response, until it is published again', async () => {
  const { as, publish, pointsFor, typesOf } = platform;
  const { id } = await publish({ requiresApproval: false, pointValue: 25 });
  const { contentContextHash: contextHash } = await as(THEO).answer(id);
  // This is a function so that each call reads the current state, after the reward, after the
  // deletion and after the release.
  const outcome = () => [pointsFor(THEO), typesOf(THEO).includes('BADGE_IMAGE_CHALLENGE')];
  expect(outcome()).toEqual([[25], true]);
  await as(THEO).cleanup.delete({ query: { case: 'contentContextHash', value: contextHash } });
  expect(outcome()).toEqual([[], false]);
  await as(OWNER).reports.override({ contextHash });
  expect(outcome()).toEqual([[25], true]);
});

it('keeps the points while the person has an approved response to the challenge elsewhere', async () => {
  const { as, publish, pointsFor } = platform;
  const { id, contentHash } = await publish({ requiresApproval: false, pointValue: 25 });
  const placed = { contentHash, sorlaGroupHash: 'garden-club' };
  // Places the same challenge a second time, in a group. Both places share the challenge's data
  // and thus its record of who was rewarded.
  const { contentContextHash: inGroup } = await as(TEACHER).inGroup.addContent(placed);
  const responses = [await as(THEO).answer(id), await as(THEO).answer(inGroup)];
  const points: number[][] = [];
  // The deletions run one after the other, with the points noted after each. The first leaves an
  // approved response in the other place, so the 25 points stay, and the second removes the last
  // one.
  for (const { contentContextHash: value } of responses) {
    await as(THEO).cleanup.delete({ query: { case: 'contentContextHash', value } });
    points.push(pointsFor(THEO));
  }
  // The first entry is [25] and not [25, 25], so answering in two places was rewarded once.
  expect(points).toEqual([[25], []]);
});

it('publishes no deleted response beside the one that replaced it', async () => {
  const { as, publish } = platform;
  const { id } = await publish();
  const { contentContextHash: contextHash } = await as(THEO).answer(id);
  // The deletion lets Theo answer again, because deleted responses are left out when the challenge
  // looks for an existing answer.
  await as(OWNER).cleanup.delete({ query: { case: 'contentContextHash', value: contextHash } });
  await as(THEO).answer(id);
  // Releasing the deleted response would give Theo two at one challenge, so it is refused while
  // the newer one exists.
  await fails(as(OWNER).reports.override({ contextHash }), Code.FailedPrecondition);
  expect(await as(TEACHER).read(id)).toEqual([[THEO, 'PENDING']]);
});

it('keeps the responses to a private challenge between their writer and the managers', async () => {
  const { as, publish } = platform;
  // Without approval the response counts as approved at once, so privacy alone keeps it from the
  // others.
  const { id } = await publish({ type: 'TEXT', privacy: 'PRIVATE', requiresApproval: false });
  await as(THEO).answer(id);
  const readers = [TEACHER, OWNER, THEO, AMARA, 'dele-adeyemi'];
  const counts = await Promise.all(readers.map(async one => (await as(one).read(id)).length));
  // The counts follow the order of readers: the author of the challenge, another manager and the
  // writer see the response, and the last two people don't.
  expect(counts).toEqual([1, 1, 1, 0, 0]);
  // Theo may read his own response in the normal list, but the list for managers is closed to him.
  await fails(as(THEO).read(id, 'streamResponsesAdmin'), Code.PermissionDenied);
});

// Each row gives a name, fields of the challenge, fields of the response and the expected code.
// Markup around a space counts as empty text, and 1,501 characters are one too many.
it.each<[string, object, object, Code]>([
  ['an empty text', {}, { body: '<b> </b>' }, Code.InvalidArgument],
  ['1,501 characters', {}, { body: 'x'.repeat(1501) }, Code.InvalidArgument],
  ['no photo', {}, { assetPath: '' }, Code.InvalidArgument],
  ['a photo from elsewhere', {}, { assetPath: 'b.svg' }, Code.InvalidArgument],
  [
    'a background that is no colour',
    {},
    { background: { case: 'backgroundColor', value: 'red;x:y' } },
    Code.InvalidArgument,
  ],
  ['another role', { allowedRoles: ['TEACHER'] }, {}, Code.PermissionDenied],
])('refuses a response with %s', async (_, challenge, response, code) => {
  const { id } = await platform.publish(challenge);
  await fails(platform.as(THEO).answer(id, response), code);
});

it('takes responses through the due day, and none after it', async () => {
  const { as, publish } = platform;
  const { id } = await publish({ dueDate: toDateTime(clock.now()) });
  // The due date means a whole day, so half a day later an answer is still accepted. This needs a
  // clock that starts before noon, as otherwise the step would already cross midnight.
  clock.advance(DAY / 2);
  await as(THEO).answer(id);
  clock.advance(DAY / 2);
  await fails(as(AMARA).answer(id), Code.FailedPrecondition);
  // After a full day in two steps, one day back is the day on which the test began. It is over, so
  // a new challenge can't be due then.
  await fails(publish({ dueDate: toDateTime(new Date(+clock.now() - DAY)) }), Code.InvalidArgument);
});

it("keeps a group's challenge within the group, and invites each of its members once", async () => {
  const { as, publish, typesOf } = platform;
  const { id } = await publish({}, 'garden-club');
  expect(await as('mei-tanaka').feedIds()).not.toContain(id);
  // For somebody outside the group the challenge doesn't exist, so the code is NotFound and not
  // PermissionDenied.
  await fails(as('mei-tanaka').answer(id), Code.NotFound);
  const invite = () =>
    as(TEACHER).challenges.invitePeople({
      contentContextHash: id,
      invitedPersonHash: [THEO, 'mei-tanaka'],
    });
  // One person who can't be invited doesn't stop the others: Mei is reported back and Theo is
  // invited.
  expect(await invite()).toMatchObject({ uninvitedPersonHash: ['mei-tanaka'] });
  // Repeating the call must not notify Theo again, so he still has a single notification below.
  await invite();
  expect(typesOf(THEO)).toEqual(['CHALLENGE_INVITE']);

  await as(THEO).answer(id);
  const query = { case: 'contentContextHash', value: id } as const;
  // The empty object only requires that a response time is present. The list must have exactly one
  // entry, so Mei was not recorded as invited.
  expect((await as(TEACHER).challenges.getInvitedPeople({ query })).person).toMatchObject([
    { authorPersonView: { personInfo: { personHash: THEO } }, responseDateTime: {} },
  ]);
  expect(await as(TEACHER).open(id)).toMatchObject({ respondedPeopleCount: 1 });
  await fails(as(THEO).challenges.getInvitedPeople({ query }), Code.PermissionDenied);
});

it('waits for no response from people who have left', async () => {
  const { as, publish, school } = platform;
  const { id } = await publish();
  const invitedPersonHash = [THEO, AMARA, INGRID];
  await as(TEACHER).challenges.invitePeople({ contentContextHash: id, invitedPersonHash });
  await as(THEO).answer(id);
  // Theo leaves after answering and Amara without an answer, which are the two cases that the list
  // treats differently.
  for (const hash of [THEO, AMARA]) archivePerson(school, school.people.get(hash)!);
  const query = { case: 'contentContextHash', value: id } as const;
  const { person } = await as(TEACHER).challenges.getInvitedPeople({ query });
  expect(person.map(one => one.authorPersonView!.personInfo!.personHash)).toEqual([THEO, INGRID]);
  // Of three invited people, Amara drops out, which leaves Theo and Ingrid. Only Theo has
  // responded.
  const counts = { invitePeopleCount: 2, inviteResponseCount: 1 };
  expect(await as(TEACHER).challenges.getInfo({ query })).toMatchObject(counts);
});

it('keeps the pictures that an update does not name, and takes no counts from the client', async () => {
  const { as, publish } = platform;
  const { id, contentHash } = await publish({ banner: { case: 'bannerAsset', value: 'a.svg' } });
  // The update names no banner and smuggles in a count of 9. The uploaded banner must stay, and
  // the count must not be stored.
  const update = { contentHash, title: 'Autumn', body: 'Again', invitePeopleCount: 9 };
  await as(TEACHER).challenges.update({ ...update, dueDate: toDateTime(clock.now()) });
  expect(await as(TEACHER).open(id)).toMatchObject({
    title: 'Autumn',
    featuredImage: { size: { raw: { path: 'a.svg' } } },
    dueDate: toDate(clock.now()),
  });
  const query = { case: 'contentHash', value: contentHash } as const;
  // Theo doesn't manage the challenge, so he gets 0 instead of a real count, and instead of the 9
  // that was sent.
  expect(await as(THEO).challenges.getInfo({ query })).toMatchObject({ invitePeopleCount: 0 });
  await fails(as(THEO).challenges.update(update), Code.PermissionDenied);
  await fails(as(PARENT).challenges.new(PHOTO), Code.PermissionDenied);
  await fails(as(INGRID).challenges.new({ ...PHOTO, pointValue: 5 }), Code.PermissionDenied);
});

it('lists a scheduled challenge for its author alone, and invites people when it is published', async () => {
  const { as, typesOf } = platform;
  const { contentHash } = await as(TEACHER).challenges.new(PHOTO);
  const contentStartDateTime = toDateTime(new Date(+clock.now() + DAY));
  const placed = await as(TEACHER).inSorla.addContent({ contentHash, contentStartDateTime });
  const contentContextHash = placed.contentContextHash;
  // Inviting before publication records the invitation, but Theo hears nothing until the challenge
  // can be opened.
  await as(TEACHER).challenges.invitePeople({ contentContextHash, invitedPersonHash: [THEO] });
  expect(typesOf(THEO)).toEqual([]);
  // The filter for one's own content is what makes the scheduled challenge visible: its author
  // finds it there and not in the normal feed, and the owner doesn't find it even with the filter.
  const own = { filterByCurrentUser: 'true' };
  expect(await as(TEACHER).feedIds(own)).toContain(contentContextHash);
  expect(await as(TEACHER).feedIds()).not.toContain(contentContextHash);
  expect(await as(OWNER).feedIds(own)).not.toContain(contentContextHash);
  // The start lies one day ahead, so two days take the clock past it and the waiting invitation
  // goes out.
  clock.advance(2 * DAY);
  expect(typesOf(THEO)).toEqual(['CHALLENGE_INVITE']);

  // Moved to a later date again, it invites only those who weren't told yet.
  const later = { newDateTime: toDateTime(new Date(+clock.now() + DAY)) };
  // The date is taken from the advanced clock, so the published challenge becomes a scheduled one
  // again.
  await as(TEACHER).inSorla.moveContent({ contentContextHash, contentStartDateTime: later });
  const invitedPersonHash = [THEO, AMARA];
  await as(TEACHER).challenges.invitePeople({ contentContextHash, invitedPersonHash });
  expect(typesOf(AMARA)).toEqual([]);
  clock.advance(2 * DAY);
  // Theo still has the one notification from the first publication, while Amara gets hers now.
  expect([THEO, AMARA].map(typesOf)).toEqual([['CHALLENGE_INVITE'], ['CHALLENGE_INVITE']]);
});

it('pushes a planned challenge only to those who are still in its group', async () => {
  const { as, school } = platform;
  const { contentHash } = await as(TEACHER).challenges.new(PHOTO);
  const { contentContextHash } = await as(TEACHER).inGroup.addContent({
    contentHash,
    sorlaGroupHash: 'garden-club',
    contentStartDateTime: toDateTime(new Date(+clock.now() + DAY)),
  });
  const members = [THEO, INGRID];
  const group = groups(school).get('garden-club')!;
  for (const hash of members) {
    // Both are made members first, so the invitation accepts them and reports nobody as uninvited.
    setRank(school, group, hash, 'MEMBER');
    documents(school.region).set(PRESENCE, hash, {});
  }
  const invitation = { contentContextHash, invitedPersonHash: members };
  expect(await as(TEACHER).challenges.invitePeople(invitation)).toMatchObject({
    uninvitedPersonHash: [],
  });
  // Theo leaves the group between the invitation and the publication, so membership has to be
  // checked again when the challenge appears.
  setRank(school, group, THEO, undefined);

  const pushed: string[] = [];
  // The listeners are set before the clock moves, because they record writes from then on.
  for (const hash of members)
    documents(school.region).onWrite(pushMessagesOf(hash), () => pushed.push(hash));
  clock.advance(DAY);
  // A set ignores how many messages a person gets, as the test is about who gets one.
  expect(new Set(pushed)).toEqual(new Set([INGRID]));
});
