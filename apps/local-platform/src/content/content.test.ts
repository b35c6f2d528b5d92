/*
 * Checks the rules for publishing, seeing, moderating and removing content by calling the services
 * as different people. Each test builds its setting with `contentPlatform()`, whose `as(hash)`
 * gives one person's clients and whose `school` lets the test change stored data directly. A post
 * takes two steps: `posts.new` returns a `contentHash`, and `addContent` places it and returns the
 * context hash by which people open, like and report it. Time comes from the shared `clock`, which
 * tests move by hand, so dates are computed relative to it.
 */
import { readFileSync } from 'node:fs';
import { Code } from '@connectrpc/connect';
import { addHours } from 'date-fns/addHours';
import { expect, test } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import type { ContentFeedItemView } from '#generated/content_feed';
import type { ShortCardView } from '#generated/content_view';
import { clock } from '../clock.ts';
import { assets } from '../file-upload/assets.ts';
import { wakeLiveLists } from '../lists/wake-live-lists.ts';
import { caseOf, statusOf } from '../moderation/moderation-cases.ts';
import { personDeleted, storePerson } from '../people/people-events.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { contentPlatform } from './testing/content-platform.ts';

/**
 * Ravi can delete other people's posts and override moderation. Clara can see content but is
 * refused an override.
 */
const [OWNER, MANAGER, TEACHER] = ['helen-marchetti', 'ravi-menon', 'clara-whitlock'];
/** Amara is in the private robotics team, Mateo has requested to join, and Theo isn't a member. */
const [AMARA, MATEO, THEO] = ['amara-okonkwo', 'mateo-vargas', 'theo-lindqvist'];
const HOUR = 3_600_000;

/**
 * Reads the clock when called, so the same argument gives a later date after `clock.advance`.
 */
const inHours = (hours: number) => toDateTime(addHours(clock.now(), hours));
const byContext = (value: string) => ({ query: { case: 'contentContextHash' as const, value } });
/**
 * Await the result, or the test can end before the rejection is checked.
 */
const failsWith = (call: Promise<unknown>, code: Code) =>
  expect(call).rejects.toMatchObject({ code });

test('a new post comes back from the feed, opens and takes one like from each person', async () => {
  const { as, school } = contentPlatform();
  const { contentHash } = await as(AMARA).posts.new({ title: 'Gears', body: 'They fit' });
  const { contentContextHash: contextHash } = await as(AMARA).inGroup.addContent({
    sorlaGroupHash: 'robotics-team',
    contentHash,
  });
  // The newest post comes first in the feed.
  expect((await as(TEACHER).feedIds())[0]).toBe(contextHash);

  await as(TEACHER).likes.likePost({ contextHash });
  // The second like from the same person must succeed without raising the count.
  await as(TEACHER).likes.likePost({ contextHash });
  expect(await as(TEACHER).open(contextHash)).toMatchObject({ likeCount: 1, hasLiked: true });
  expect(await as(AMARA).open(contextHash)).toMatchObject({
    fullBody: 'They fit',
    hasLiked: false,
    authorPersonView: { personHash: AMARA, studentId: '' },
  });

  // The list of those who like it can't name a deleted person.
  personDeleted.emit(school, school.people.get(TEACHER)!);
  expect(await as(AMARA).open(contextHash)).toMatchObject({ likeCount: 0 });
});

test.each([THEO, MATEO])("%s finds a private group's post by no call", async outsider => {
  const { as } = contentPlatform();
  const client = as(outsider);
  const [contextHash, contentHash] = ['robot-strategy', 'robot-strategy-content'];
  // Shows first that a member does find the post by these words. Otherwise the checks below would
  // also pass if the search found nothing for anybody.
  expect(await as(AMARA).feedIds({ query: 'RAMP bridge' })).toEqual([contextHash]);

  // Naming the group is refused outright, while the general filters below succeed and just leave
  // the post out.
  await failsWith(client.feedIds({ groupHashes: 'robotics-team' }), Code.PermissionDenied);
  for (const filter of [{}, { query: 'ramp' }]) {
    expect(await client.feedIds(filter)).not.toContain(contextHash);
  }
  expect(await client.open(contextHash)).toBeUndefined();
  // The calls are wrapped in functions so that each starts only when the loop awaits it. If all
  // started at once, later ones could reject before anything handles them.
  for (const call of [
    () => client.metadata.getContentMetadata(byContext(contextHash)),
    () =>
      client.metadata.getContentMetadata({ query: { case: 'contentHash', value: contentHash } }),
    () => client.posts.getInfo(byContext(contextHash)),
    () => client.posts.update({ contentHash }),
    () => client.likes.likePost({ contextHash }),
    () => client.reports.report({ contextHash }),
    () => client.cleanup.delete(byContext(contextHash)),
    () => client.inGroup.addContent({ sorlaGroupHash: 'garden-club', contentHash }),
    () =>
      client.inGroup.moveContent({
        sorlaGroupHash: 'robotics-team',
        contentContextHash: contextHash,
      }),
  ]) {
    // `PermissionDenied` here would tell an outsider that the post exists.
    await failsWith(call(), Code.NotFound);
  }
});

test("a manager sees every group's content, but has only their own groups in the feed", async () => {
  const { as, school } = contentPlatform();
  expect(await as(MANAGER).feedIds()).not.toContain('robot-strategy');
  // Content outside the manager's own groups has to be asked for by naming its group.
  expect(await as(MANAGER).feedIds({ groupHashes: 'music,robotics-team' })).toContain(
    'robot-strategy',
  );
  expect(await as(MANAGER).feedIds({ contentType: 'SORLA' })).toEqual([]);

  // Deleting the group hides its content even from Amara, who was a member and could open it
  // before.
  await as(MANAGER).groups.deleteGroup({ sorlaGroupHash: 'robotics-team' });
  expect(await as(AMARA).open('robot-strategy')).toBeUndefined();
  // `maySee` tests this toggle before any permission, so switching it off empties the feed for
  // managers too.
  sorlaSettings(school).featureToggle.communityEnabled = false;
  expect(await as(MANAGER).feedIds()).toEqual([]);
});

// The columns are the end of the test's name, the student, the group and extra dates for the
// request. An undefined group means that the post goes to the Sorla itself. Theo may post in the
// garden club, as other tests show, so in the last row it is the pin date that gets him refused.
test.each<[string, string, string | undefined, object]>([
  ["post to the Sorla's feed", THEO, undefined, {}],
  ['post where only staff may', THEO, 'music', {}],
  ['post before they are accepted', MATEO, 'robotics-team', {}],
  ['pin', THEO, 'garden-club', { contentPinEndDateTime: { year: 2030, month: 1, day: 1 } }],
])('a student may not %s', async (_, student, sorlaGroupHash, dates) => {
  const client = contentPlatform().as(student);
  // Writing the post works for all these students. The right is checked when it is placed.
  const { contentHash } = await client.posts.new({ body: 'Hello' });
  const call = sorlaGroupHash
    ? client.inGroup.addContent({ sorlaGroupHash, contentHash, ...dates })
    : client.inSorla.addContent({ contentHash });
  await failsWith(call, Code.PermissionDenied);
});

test('people who may no longer write posts can only delete theirs', async () => {
  const { as, school } = contentPlatform();
  const { contentHash } = await as(MANAGER).posts.new({ body: 'Welcome' });
  const { contentContextHash } = await as(MANAGER).inSorla.addContent({ contentHash });
  // Stores a copy of the person with another role under the same hash, so the manager remains the
  // author of the post.
  storePerson(school, { ...school.people.get(MANAGER)!, role: 'READ_ONLY' });
  await failsWith(as(MANAGER).posts.update({ contentHash }), Code.PermissionDenied);
  await as(MANAGER).cleanup.delete(byContext(contentContextHash));
  expect(await as(THEO).open(contentContextHash)).toBeUndefined();
});

test('only the author and managers change or delete a post, and only managers undo that', async () => {
  const { as } = contentPlatform();
  const [contextHash, contentHash] = ['new-beds', 'new-beds-content'];
  // Theo can see this post, so he gets `PermissionDenied` and not the `NotFound` of hidden
  // content.
  await failsWith(as(THEO).posts.update({ contentHash }), Code.PermissionDenied);
  await failsWith(as(THEO).cleanup.delete(byContext(contextHash)), Code.PermissionDenied);
  await failsWith(as('dele-adeyemi').inSorla.setCommentingRoles({ contentHash }), Code.NotFound);

  await as(THEO).reports.report({ contextHash, reasonIndex: 2 });
  expect((await as(MANAGER).reports.retrieveReportedUgc({})).ugc).toMatchObject([{ contextHash }]);
  await as(MANAGER).cleanup.delete(byContext(contextHash));
  // Deleting the post also settles the report on it, so the list is empty again.
  expect((await as(MANAGER).reports.retrieveReportedUgc({})).ugc).toEqual([]);
  expect(await as(THEO).open(contextHash)).toBeUndefined();
  // Managers can still open deleted content, but its view has the actions disabled.
  expect(await as(MANAGER).open(contextHash)).toMatchObject({ disableActions: true });
  await failsWith(as(TEACHER).reports.override({ contextHash }), Code.PermissionDenied);
  // Once deleted, the post is missing for the teacher, so editing it fails with `NotFound`.
  await failsWith(as(TEACHER).posts.update({ contentHash }), Code.NotFound);
});

/** Opens a live list of the feed. `card` returns a card as the client now has it. */
async function openFeed({ feed }: ReturnType<ReturnType<typeof contentPlatform>['as']>) {
  // The first call sets up the list and returns the id under which the second one streams its
  // changes.
  const { streamId } = await feed.streamContentFeedControl({});
  const abort = new AbortController();
  const cards = new Map<string, ContentFeedItemView | undefined>();
  // Reads in the background for as long as the list is open, and is deliberately not awaited here.
  // The `catch` absorbs the error that aborting causes, so that `close` can await the end. It also
  // hides other stream errors, which then show up as polls that time out.
  const reading = (async () => {
    for await (const { itemMetadata, item } of feed.streamContentFeed(streamId!, abort)) {
      cards.set(itemMetadata!.id, item);
    }
  })().catch(() => undefined);
  // Waits for the first cards, so that what a test does next reaches a list that is already open.
  // The feed must therefore have at least one card.
  await expect.poll(() => cards.size).toBeGreaterThan(0);
  return {
    // Gives undefined both for a card that never arrived and for one that was sent again without
    // its item, which is how a card leaves the list.
    card: (id: string) => cards.get(id)?.view.value,
    async close() {
      // Abort first: the loop reads a live stream, and awaiting it without the abort could wait
      // for ever.
      abort.abort();
      await reading;
    },
  };
}

test('the clock publishes, unpins and unpublishes, also in an open list', async () => {
  const { as } = contentPlatform();
  const { contentHash } = await as(OWNER).posts.new({ body: 'Later' });
  // Counted in hours from now, the post starts at 1, is pinned until 3 and ends at 5. The clock
  // below stops at 2, 4 and 6, once inside each phase.
  const { contentContextHash: id } = await as(OWNER).inSorla.addContent({
    contentHash,
    contentStartDateTime: inHours(1),
    contentPinEndDateTime: inHours(3),
    contentEndDateTime: inHours(5),
  });
  expect(await as(THEO).open(id)).toBeUndefined();
  // The author can open the post before it starts, but the feed leaves it out even for the author.
  expect(await as(OWNER).open(id)).toBeDefined();
  expect(await as(OWNER).feedIds()).not.toContain(id);

  // Opened before the post starts, so its card can only arrive as a change to the open list.
  const feed = await openFeed(as(THEO));

  clock.advance(2 * HOUR);
  const newer = await as(OWNER).inSorla.addContent(
    await as(OWNER)
      .posts.new({ body: 'Newer' })
      .then(one => ({ contentHash: one.contentHash })),
  );
  // At hour 2 the pinned post stands above the newer one.
  expect((await as(THEO).feedIds()).slice(0, 2)).toEqual([id, newer.contentContextHash]);
  await expect.poll(() => feed.card(id)?.pinned).toBe(true);

  clock.advance(2 * HOUR);
  // At hour 4 the pin has ended, and the order by date puts the post from hour 2 above the one
  // from hour 1.
  expect((await as(THEO).feedIds()).slice(0, 2)).toEqual([newer.contentContextHash, id]);
  await expect.poll(() => feed.card(id)?.pinned).toBe(false);

  clock.advance(2 * HOUR);
  // At hour 6 the end has passed, and the open list drops the card without being loaded again.
  await expect.poll(() => feed.card(id)).toBeUndefined();
  await feed.close();
});

test('an open list follows the comments and people on its cards', async () => {
  const { as, school } = contentPlatform();
  const { contentHash } = await as(AMARA).posts.new({ body: 'Ideas?' });
  const to = { sorlaGroupHash: 'robotics-team', contentHash };
  const { contentContextHash: id } = await as(AMARA).inGroup.addContent(to);
  const feed = await openFeed(as(AMARA));
  // Turns the card into a short list: the comment count, then a line for each comment shown, such
  // as `[1, 'Amara: Gears']`. While there is no card it gives `[undefined]`, so polling can go on.
  const shown = () => {
    const { commentCount, comment = [] } = (feed.card(id) ?? {}) as Partial<ShortCardView>;
    return [commentCount, ...comment.map(one => `${one.personView?.firstName}: ${one.body}`)];
  };
  const write = (contextHash: string, text: string) =>
    as(AMARA).comments.addComment({ contextHash, text });

  const { newCommentContextHash: comment } = await write(id, 'Gears');
  await expect.poll(shown).toEqual([1, 'Amara: Gears']);
  await write(comment, 'Bigger ones');
  // The reply raises the count to 2, but the card still shows only the comment itself.
  await expect.poll(shown).toEqual([2, 'Amara: Gears']);
  storePerson(school, { ...school.people.get(AMARA)!, firstName: 'Mara' });
  // The new name was stored directly and not through a service call, so the test wakes the lists
  // itself.
  wakeLiveLists();
  await expect.poll(shown).toEqual([2, 'Mara: Gears']);
  await as(OWNER).cleanup.delete(byContext(comment));
  // The deleted comment is neither counted nor shown. Its reply still counts, which leaves 1.
  await expect.poll(shown).toEqual([1]);
  await feed.close();
});

test('content with the same start and end is shown for the rest of that day', async () => {
  const { as } = contentPlatform();
  const { contentHash } = await as(OWNER).posts.new({ body: 'Today' });
  const { contentContextHash: id } = await as(OWNER).inSorla.addContent({
    contentHash,
    contentStartDateTime: inHours(1),
    contentEndDateTime: inHours(1),
  });
  // The post must be open 12 hours after the test starts and closed after 14. This holds only if
  // the day ends between those two times, so it depends on the hour at which the clock starts.
  clock.advance(12 * HOUR);
  expect(await as(THEO).open(id)).toBeDefined();
  clock.advance(2 * HOUR);
  expect(await as(THEO).open(id)).toBeUndefined();

  // Makes a start in 2 hours and an end in 1. An end before the start is refused, unlike an equal
  // one.
  const [contentStartDateTime, contentEndDateTime] = [2, 1].map(hours => ({
    newDateTime: inHours(hours),
  }));
  const dates = { contentStartDateTime, contentEndDateTime };
  const move = as(OWNER).inSorla.moveContent({ contentContextHash: id, ...dates });
  await failsWith(move, Code.InvalidArgument);

  // What is published at once starts within a second, and messages have only whole ones.
  clock.advance(500);
  const { contentHash: other } = await as(OWNER).posts.new({ body: 'Now' });
  const { contentContextHash } = await as(OWNER).inSorla.addContent({ contentHash: other });
  // If the post is published at 10:00:00.5, this end is sent as 10:00:00, which looks half a
  // second too early. It must count as equal to the start, so the move succeeds and the post stays
  // open.
  const end = { newDateTime: inHours(0) };
  await as(OWNER).inSorla.moveContent({ contentContextHash, contentEndDateTime: end });
  expect(await as(THEO).open(contentContextHash)).toBeDefined();
});

test('flagged content stays hidden until somebody who may publishes it, also after an edit', async () => {
  const { as } = contentPlatform();
  const { contentHash, moderationResult } = await as(THEO).posts.new({ body: 'a RudeWord' });
  // Writing a post reports no moderation result, even for a flagged text. The result comes with
  // the placement.
  expect(moderationResult).toBeUndefined();
  const add = () => as(THEO).inGroup.addContent({ sorlaGroupHash: 'garden-club', contentHash });
  const placed = await add();
  const contextHash = placed.contentContextHash;
  // The tag is in lower case although the post says `RudeWord`, so case doesn't matter for a
  // match.
  expect(placed.moderationResult).toMatchObject({
    allPassed: false,
    details: [{ tags: [{ key: 'rudeword' }] }],
  });
  // Adding the same content to the same group again returns the existing placement and makes no
  // second one.
  expect(await add()).toEqual(placed);
  expect(await as(AMARA).open(contextHash)).toBeUndefined();
  await failsWith(as(TEACHER).reports.override({ contextHash }), Code.PermissionDenied);

  await as(MANAGER).reports.override({ contextHash });
  expect(await as(AMARA).feedIds()).toContain(contextHash);
  // After the override the placement is the same, but no longer carries a moderation result.
  expect(await add()).toEqual({ ...placed, moderationResult: undefined });
  // Reported before the edits, so that the last check can show that the report outlives both of
  // them.
  await as(AMARA).reports.report({ contextHash });
  // The manager's override covered the old text only. A newly flagged text hides the post again.
  const edited = await as(THEO).posts.update({ contentHash, body: { newString: 'meanword' } });
  expect(edited).toMatchObject({
    contentContextHash: contextHash,
    moderationResult: { allPassed: false },
  });
  expect(await as(AMARA).feedIds()).not.toContain(contextHash);

  // A text that passes publishes the post again without a manager.
  await as(THEO).posts.update({ contentHash, body: { newString: 'Sorry' } });
  expect(await as(AMARA).feedIds()).toContain(contextHash);
  expect((await as(MANAGER).reports.retrieveReportedUgc({})).ugc).toMatchObject([{ contextHash }]);
});

test('a date that does not change needs no right', async () => {
  const { as, school } = contentPlatform();
  // Takes a single right from Theo and leaves his role as it is.
  const permissionOverrides = { [Permission.CONTENT_PUBLISH_DATES_SET]: false };
  storePerson(school, { ...school.people.get(THEO)!, permissionOverrides });
  const { contentHash } = await as(THEO).posts.new({ body: 'Beans' });
  const place = { sorlaGroupHash: 'garden-club', contentHash };
  const { contentContextHash } = await as(THEO).inGroup.addContent(place);
  const move = (dates: object) =>
    as(THEO).inGroup.moveContent({ ...place, contentContextHash, ...dates });
  // A date without `newDateTime` means no change, so the missing right isn't asked for.
  await move({ contentStartDateTime: {}, contentEndDateTime: {}, contentPinEndDateTime: {} });
  const tomorrow = { newDateTime: inHours(24) };
  await failsWith(move({ contentStartDateTime: tomorrow }), Code.PermissionDenied);
});

test('what nobody has seen before it was blocked is on top of the feed once it passes', async () => {
  const { as } = contentPlatform();
  const { inGroup, posts } = as(THEO);
  const publish = async (body: string) => {
    const { contentHash } = await posts.new({ body });
    const placed = await inGroup.addContent({ sorlaGroupHash: 'garden-club', contentHash });
    return { contentHash, contextHash: placed.contentContextHash };
  };
  const edit = ({ contentHash }: { contentHash: string }, newString: string) =>
    posts.update({ contentHash, body: { newString } });
  // Only the first of these is published at once. The other two are blocked from the start, so
  // nobody has seen them.
  const [seen, corrected, overridden] = [
    await publish('Beans'),
    await publish('rudeword beans'),
    await publish('rudeword weeds'),
  ];
  // Blocks a post that people have already seen, to compare it with those that were never visible.
  await edit(seen, 'meanword beans');
  clock.advance(HOUR);
  const newer = await publish('Newer');
  clock.advance(HOUR);
  await edit(seen, 'Beans again');
  await edit(corrected, 'Peas');
  clock.advance(HOUR);
  await as(MANAGER).reports.override(overridden);
  // A post takes the time at which it first became visible. That is hour 3 for the overridden one,
  // hour 2 for the corrected one, hour 1 for the newer one and hour 0 for the one already seen,
  // which keeps its old place when it passes again.
  expect((await as(AMARA).feedIds()).slice(0, 4)).toEqual(
    [overridden, corrected, newer, seen].map(({ contextHash }) => contextHash),
  );
});

test('authors can look up their blocked content and take it back, though they do not see it', async () => {
  const { as, school } = contentPlatform();
  const { contentHash } = await as(THEO).posts.new({ body: 'a RudeWord' });
  await as(THEO).inGroup.addContent({ sorlaGroupHash: 'garden-club', contentHash });
  const query = { case: 'contentHash', value: contentHash } as const;
  // Others get the same error as for content that doesn't exist.
  await failsWith(as(AMARA).metadata.getContentMetadata({ query }), Code.NotFound);
  const metadata = await as(THEO).metadata.getContentMetadata({ query });
  expect(metadata).toMatchObject({ ownerGroupHash: 'garden-club', disableActions: true });
  expect(await as(THEO).feedIds()).not.toContain(metadata.contentContextHash);
  await failsWith(as(AMARA).cleanup.delete({ query }), Code.NotFound);
  // Theo never sees the post in a feed, so he deletes it by its `contentHash`. The returned
  // `undoId` is the context hash, which leads to the moderation case.
  const { undoId: contextHash } = await as(THEO).cleanup.delete({ query });
  expect(statusOf(caseOf(school, { contextHash }))).toBe('DELETED');
});

test('a school that does not block publishes a flagged picture and reports it', async () => {
  const { as, school } = contentPlatform();
  Object.assign(sorlaSettings(school).settings, { MODERATION_BLOCK: false });
  // The path is relative to the working directory, so the tests must run from the root of the
  // repository.
  const bytes = new Uint8Array(readFileSync('apps/local-platform/samples/flagged-picture.png'));
  // Registers the file directly in place of an upload. Posts refer to it by this name.
  assets(school).set('a.png', { type: 'image/png', bytes });
  await failsWith(as(OWNER).posts.new({ asset: ['unknown.png'] }), Code.InvalidArgument);

  const { contentHash } = await as(OWNER).posts.new({ asset: ['a.png'], body: 'Look' });
  const placed = await as(OWNER).inSorla.addContent({ contentHash });
  const contextHash = placed.contentContextHash;
  // The author isn't told of the flag, since nothing was blocked. It appears only in the managers'
  // list of reports below.
  expect(placed.moderationResult).toBeUndefined();
  expect(await as(THEO).open(contextHash)).toMatchObject({
    image: [{ size: { raw: { width: 320 } } }],
  });
  expect((await as(MANAGER).reports.retrieveReportedUgc({})).ugc).toMatchObject([{ contextHash }]);

  const erase = (eraseString: string) =>
    as(OWNER).posts.update({ contentHash, assetList: { eraseInstruction: [{ eraseString }] } });
  // Erasing a picture that the post doesn't have fails, and leaves the existing one for the next
  // call.
  await failsWith(erase('b.png'), Code.FailedPrecondition);
  await erase('a.png');
  expect(await as(THEO).open(contextHash)).toMatchObject({ image: [] });
});
