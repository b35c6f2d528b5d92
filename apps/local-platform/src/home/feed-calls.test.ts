/*
 * Tests the feed, polls, mail, profiles, birthdays and the reset through service clients, as
 * different people of one seeded school. Each test calls `setUp`, acts through `as(person)`, and
 * reads the result from a reply or from the stores of the school. Content that depends on time is
 * tested by moving the shared clock forward. The IDs, authors, points and dates come from the seed
 * modules imported for their side effects, so a change there can break tests here.
 */
import { create } from '@bufbuild/protobuf';
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import type { LongBirthdayCardView, LongPollCardView } from '#generated/content_view';
import { PostInfoSchema } from '#generated/post';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { ContentFeed } from '#generated/services/content_feed';
import { ContentViews } from '#generated/services/content_views';
import { EmailContent } from '#generated/services/email_content';
import { PollAnswer } from '#generated/services/poll_answer';
import { ProfileContent } from '#generated/services/profile_content';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { contentStore, move, place, save } from '../content/content-store.ts';
import { resetContent } from '../content/reset-content.ts';
import { CONTENT_SERVICES } from '../content/testing/content-platform.ts';
import { outbox } from '../outbox.ts';
import { ledger } from '../points/ledger.ts';
import { pollAnswer } from '../polls/poll-calls.ts';
import { postKind } from '../posts/post.ts';
import { testPlatform } from '../test-platform.ts';
import { profileContent } from './profile-content.ts';
import '../events/seed-events.ts';
import './seed-feed.ts';

const [THEO, TEACHER, OWNER] = ['theo-lindqvist', 'clara-whitlock', 'helen-marchetti'];
/**
 * In milliseconds, as `clock.advance` and `Date` expect.
 */
const DAY = 24 * 60 * 60 * 1000;

function setUp() {
  const services = [...CONTENT_SERVICES, pollAnswer, profileContent, resetContent];
  // The start is fixed because the tests spell out dates in card IDs, such as
  // `birthdays-2026-05-12`.
  const { school, transportFor } = testPlatform(services, { caller: THEO, now: SCHOOL_MORNING });
  // Binds the clients to one person, so that a test can switch callers between two calls.
  const as = (person: string) => {
    const transport = transportFor(person);
    return {
      answer: (pollContentContextHash: string, pollChoiceId: number) =>
        createClient(PollAnswer, transport).set({ pollContentContextHash, pollChoiceId }),
      email: (contentHash: string, roleType: string[] = []) =>
        createClient(EmailContent, transport).send({ contentHash, roleType }),
      feed: async () =>
        (await createClient(ContentFeed, transport).getContentFeed({})).items.map(
          ({ itemMetadata }) => itemMetadata!.id,
        ),
      // The cast is not checked at run time, so `value` has to be the context hash of a birthday
      // card.
      async celebrated(value: string) {
        const request = { contentContextHash: [{ value }] };
        const { content } = await createClient(ContentViews, transport).loadContent(request);
        const { birthdayPerson } = content[0]!.view.value as LongBirthdayCardView;
        return birthdayPerson.map(({ personHash }) => personHash);
      },
      async poll(value: string) {
        const request = { contentContextHash: [{ value }] };
        const { content } = await createClient(ContentViews, transport).loadContent(request);
        return content[0]!.view.value as LongPollCardView;
      },
      profile: (personHash: string) =>
        createClient(ProfileContent, transport).fetchProfileContent({ personHash }),
      reset: () => createClient(ContentCleanup, transport).resetSorlaContent({}),
    };
  };
  // Finds mails by a part of their link and reads the outbox anew each time, so a test can compare
  // before and after.
  const mails = (id: string) => outbox(school.region).filter(({ link }) => link?.includes(id));
  const parent = [...school.people.values()].find(({ role }) => role === 'PARENT')!.hash;
  return { school, as, mails, parent };
}

it('keeps one answer per person, and gives the points once', async () => {
  const { school, as } = setUp();
  const before = await as(THEO).poll('lunch-menu');
  // A value of -1 means that the person has not answered. The counts stay hidden until then,
  // although this poll shows its results.
  expect([before.hasResponded, before.choice.some(({ count }) => count)]).toEqual([-1, false]);

  const first = await as(THEO).answer('lunch-menu', 1);
  const second = await as(THEO).answer('lunch-menu', 2);
  // The second answer replaces the first. With 150 votes before, the total is 151 after both
  // answers, and the first choice loses the vote it had just gained.
  expect(second.totalCount).toBe(before.totalChoiceCount + 1);
  expect(second.pollChoiceCount[1]).toBe(first.pollChoiceCount[1]! - 1);
  expect((await as(THEO).poll('lunch-menu')).hasResponded).toBe(2);
  const given = [...ledger(school).entries.values()].filter(({ source }) =>
    source?.includes('lunch-menu'),
  );
  // The array has to match in length too, so a second entry for the changed answer would fail. The
  // 5 points are set where the poll is seeded.
  expect(given).toMatchObject([{ personHash: THEO, points: 5 }]);
});

it('sends hidden results only to those who manage polls', async () => {
  const { as } = setUp();
  // This poll is seeded without `showResults`. The answer given here is for the first choice, so
  // its count is at least 1 for a person who may see it.
  expect((await as(THEO).answer('homework-time', 1)).pollChoiceCount).toEqual({});
  expect((await as(OWNER).poll('homework-time')).choice[0]!.count).toBeGreaterThan(0);
});

/**
 * The rows of the table hold functions that take a platform, so each case runs on one of its own
 * and leaves nothing behind for the next.
 */
type Platform = ReturnType<typeof setUp>;
// prettier-ignore
it.each<[string, (platform: Platform) => Promise<unknown>, Code]>([
  ['an answer of a parent', ({ as, parent }) => as(parent).answer('friday-club', 1), Code.PermissionDenied],
  ['an answer to a closed poll', ({ as }) => as(THEO).answer('dance-theme', 1), Code.FailedPrecondition],
  ['a choice that does not exist', ({ as }) => as(THEO).answer('friday-club', 0), Code.InvalidArgument],
  ['an answer to a post', ({ as }) => as(THEO).answer('new-beds', 1), Code.NotFound],
  ['a student reading a profile', ({ as }) => as(THEO).profile(TEACHER), Code.PermissionDenied],
  ['mail about another person’s post', ({ as }) => as(THEO).email('new-beds-content'), Code.PermissionDenied],
  ['mail without the right', ({ as }) => as('ingrid-halvorsen').email('story-5-content'), Code.PermissionDenied],
  ['a reset by a teacher', ({ as }) => as(TEACHER).reset(), Code.PermissionDenied],
])('refuses %s', async (_name, call, code) => {
  // Compares the code, so a call refused for a different reason fails the test as well. Choice 0,
  // for example, is sent to a poll that is still open, where choice IDs start at 1.
  await expect(call(setUp())).rejects.toMatchObject({ code });
});

it('mails scheduled content at its time, a group’s to its members, and blocked content never', async () => {
  const { school, as, mails } = setUp();
  // The second argument limits the mail to a role, which is why a student must be missing from the
  // recipients below.
  await as(OWNER).email('summer-reading-content', ['OWNER']);
  await as(TEACHER).email('robot-strategy-content');
  const rude = save(school, postKind, { hash: OWNER }, create(PostInfoSchema, { body: 'flagme' }));
  // The context hash is set by hand so that `mails('rude')` has a known text to look for.
  place(school, rude, { type: 'sorla' }, { contextHash: 'rude' });
  await as(OWNER).email(rude.hash);
  // The post is due two days after the start, so the request alone must not send anything.
  expect(mails('summer-reading')).toEqual([]);

  // Three days go past the publish date of the reading list, which is 48 hours after the start.
  clock.advance(3 * DAY);
  const address = (hash: string) => school.people.get(hash)!.email;
  const recipients = (id: string) => mails(id).map(({ to }) => to);
  expect(recipients('summer-reading')).toContain(address(OWNER));
  expect(recipients('summer-reading')).not.toContain(address(THEO));
  expect(recipients('robot-strategy')).toContain(address('amara-okonkwo'));
  expect(recipients('robot-strategy')).not.toContain(address(THEO));
  expect(mails('rude')).toEqual([]);
});

it('mails published content that was moved to a later date once, when it appears again', async () => {
  const { school, as, mails } = setUp();
  const placement = contentStore(school).placements.get('new-beds')!;
  // A publish date in the future hides the post again, so the mail requested next has to wait.
  move(school, placement, { publishAt: new Date(clock.now().getTime() + DAY) });
  await as(OWNER).email('new-beds-content');
  expect(mails('new-beds')).toEqual([]);
  // Moves by exactly the delay, so the mail must go out as soon as the date is reached.
  clock.advance(DAY);
  const { length } = mails('new-beds');
  expect(length).toBeGreaterThan(0);
  // Publishing once more must not repeat the mail, so the number from before has to stay the same.
  move(school, placement, { publishAt: clock.now() });
  expect(mails('new-beds')).toHaveLength(length);
});

it('lists scheduled content for its author, and not for a colleague', async () => {
  const { as } = setUp();
  const read = async (reader: string) => {
    const { futureItems, pastItems } = await as(reader).profile(TEACHER);
    const ids = futureItems.map(({ contentContextHash }) => contentContextHash?.value);
    // The second value shows that the reader did get the profile. Without it, an empty reply would
    // look like correctly hidden content.
    return [ids.includes('summer-reading'), pastItems.length > 0];
  };
  expect([await read(TEACHER), await read('dele-adeyemi')]).toEqual([
    [true, true],
    [false, true],
  ]);
});

it('lists blocked content on top for its author, and not for a colleague', async () => {
  const { school, as } = setUp();
  // The word in the body gets the post blocked. The author also has a scheduled post, so the first
  // place in the list is a real test of the order.
  const rude = save(
    school,
    postKind,
    { hash: TEACHER },
    create(PostInfoSchema, { body: 'flagme' }),
  );
  place(school, rude, { type: 'sorla' });
  const findBlocked = async (reader: string) => {
    const { futureItems } = await as(reader).profile(TEACHER);
    return futureItems.findIndex(({ disableActions }) => disableActions);
  };
  // The author finds the post at index 0, and -1 means that the other reader gets no blocked item
  // at all.
  expect([await findBlocked(TEACHER), await findBlocked(OWNER)]).toEqual([0, -1]);
});

it('lists an event as upcoming until it starts', async () => {
  const { as } = setUp();
  // Returns whether the dance is among the coming and among the past items, so a listing in both
  // or in neither fails too.
  const hasDance = async () => {
    const { futureItems, pastItems } = await as('ravi-menon').profile('');
    return [futureItems, pastItems].map(items =>
      items.some(({ contentContextHash }) => contentContextHash?.value === 'school-dance'),
    );
  };
  expect(await hasDance()).toEqual([true, false]);
  clock.advance(14 * DAY);
  expect(await hasDance()).toEqual([false, true]);
});

it('empties the feed on a reset, and goes on posting birthdays', async () => {
  const { school, as } = setUp();
  // Makes sure that there is something to remove, or the empty feed after the reset would prove
  // nothing.
  expect(await as(THEO).feed()).toContain('birthdays-2026-05-12');
  await as(OWNER).reset();
  expect(await as(THEO).feed()).toEqual([]);

  // Months count from 0, so this is 13 May, the day after the start. The record is replaced by a
  // copy with the new date.
  school.people.set(THEO, { ...school.people.get(THEO)!, birthdate: new Date(2013, 4, 13) });
  clock.advance(DAY);
  // The exact match also shows that the removed content does not come back with the new day.
  expect(await as(THEO).feed()).toEqual(['birthdays-2026-05-13']);
});

it('congratulates nobody who has left, and removes a card without people', async () => {
  const { school, as } = setUp();
  const card = 'birthdays-2026-05-13';
  const change = (hash: string, fields: object) =>
    school.people.set(hash, { ...school.people.get(hash)!, ...fields });
  // Clears every birthday first, so that the card holds just the two people set next. Replacing
  // the value of an existing key does not disturb the loop over the keys.
  for (const hash of school.people.keys()) change(hash, { birthdate: undefined });
  for (const hash of [TEACHER, OWNER]) change(hash, { birthdate: new Date(1980, 4, 13) });
  await as(THEO).feed();
  clock.advance(DAY);
  expect(await as(THEO).celebrated(card)).toEqual([TEACHER, OWNER]);
  // The person leaves after the card has appeared, so the card must drop people when it is read
  // and not only when it is posted.
  change(TEACHER, { isArchived: true });
  expect(await as(THEO).celebrated(card)).toEqual([OWNER]);
  change(OWNER, { isArchived: true });
  expect(await as(THEO).feed()).not.toContain(card);
});
