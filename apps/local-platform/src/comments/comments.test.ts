/*
 * Checks commenting and what follows from it, such as notifications, reports, deletion and search,
 * by calling the services of a seeded platform as different people. Each test gets its platform
 * from `contentPlatform()` and calls `as(person)` for a set of clients, so that one person's
 * action can be checked through another's eyes. Feeds are read with `list`, which takes its two
 * calls from `CALLS`. The expected counts and hashes rest on the seeded threads and change with
 * them.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, test } from 'vitest';
import type { LongCardView } from '#generated/content_view';
import { AdminModerationManager } from '#generated/services/admin_moderation_manager';
import { ContentSearch } from '#generated/services/content_search';
import { LikesManager } from '#generated/services/likes_manager';
import { toStreamFilter } from '#wire/live-list/to-stream-filter.ts';
import { contentPlatform } from '../content/testing/content-platform.ts';
import '../moderation/seed-cases.ts';
import './notify-of-comment.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { storePerson } from '../people/people-events.ts';

const [SUPERADMIN, MANAGER, TEACHER] = ['robin-vale', 'ravi-menon', 'clara-whitlock'];
const [AMARA, THEO, READ_ONLY] = ['amara-okonkwo', 'theo-lindqvist', 'tomas-ibarra'];

type Clients = ReturnType<ReturnType<typeof contentPlatform>['as']>;
type Filter = Record<string, string | boolean>;

const byContext = (value: string) => ({ query: { case: 'contentContextHash' as const, value } });

/**
 * Each entry returns a control call, which answers with a stream ID, and the call that streams the
 * items for that ID. `as const` makes the pair a tuple, so that `list` gets the right type for
 * each half.
 */
const CALLS = {
  reports: ({ reports }: Clients) => [reports.streamReportsControl, reports.streamReports] as const,
  moderated({ transport }: Clients) {
    const client = createClient(AdminModerationManager, transport);
    return [
      client.streamDetailedModerationResultsControl,
      client.streamDetailedModerationResults,
    ] as const;
  },
  search({ transport }: Clients) {
    const client = createClient(ContentSearch, transport);
    return [client.searchControl, client.search] as const;
  },
  likes({ transport }: Clients) {
    const client = createClient(LikesManager, transport);
    return [client.streamLikesPeopleControl, client.streamLikesPeople] as const;
  },
};

/**
 * Returns the IDs in a live list, without the Sorla's hash that the moderation feeds add at the
 * start.
 */
async function list(clients: Clients, name: keyof typeof CALLS, filter: Filter = {}) {
  const [control, stream] = CALLS[name](clients);
  const { streamId } = await control({
    info: { case: 'streamFilter', value: toStreamFilter(filter) },
  });
  const ids = [];
  // The first placeholder ends the list, so the test doesn't depend on the stream ending by
  // itself.
  for await (const { itemMetadata } of stream(streamId!)) {
    if (itemMetadata!.placeholder) break;
    // "hash spirit-ideas-5" becomes "spirit-ideas-5". An ID without a space stays whole, so the
    // line also serves feeds that add no hash.
    ids.push(itemMetadata!.id.split(' ').at(-1));
  }
  return ids;
}

test('pages run from the newest threads back, and a deleted comment keeps only its place', async () => {
  const { as } = contentPlatform();
  const page = async (page: number) =>
    (await as(THEO).comments.fetchComments({ contextHash: 'spirit-ideas', page })).comment;
  const post = (await as(THEO).open('spirit-ideas')) as LongCardView;
  // The 14 seeded threads have 11 replies, and one comment is seeded as deleted: 14 + 11 - 1 = 24.
  expect(post.totalCommentCount).toBe(24);
  expect(post.comment).toEqual(await page(0));
  // The 14 threads fill a page of 10 and one of 4. Replies take no room of their own, and a page
  // past the end is empty instead of an error.
  expect([post.comment.length, (await page(1)).length, (await page(2)).length]).toEqual([10, 4, 0]);

  // The like goes to the reply under the comment that is deleted next, to show that the reply and
  // its likes outlast their parent. Comment 10 is on page 0, which holds 14 down to 5.
  await as(THEO).likes.likePost({ contextHash: 'spirit-ideas-10-1' });
  await as('mei-tanaka').cleanup.delete(byContext('spirit-ideas-10'));
  const deleted = (await page(0)).find(one => one.commentContextHash === 'spirit-ideas-10')!;
  expect(deleted).toMatchObject({ deleted: true, text: '', comment: [{ hasLiked: true }] });
  expect(deleted.authorPersonView).toBeUndefined();
  const { comment: replies } = await as(THEO).comments.fetchComments({
    contextHash: 'spirit-ideas-10',
  });
  expect(replies).toEqual(deleted.comment);
  expect(await as(THEO).open('spirit-ideas')).toMatchObject({ totalCommentCount: 23 });
});

// The columns are the author, the text sent and the text returned. Theo's bold tag is dropped,
// while the teacher's stays. In the third row, removing `<b>` joins its neighbours into `<img
// src=x>`, so the remaining `<` has to be escaped or the result would be a new tag.
test.each([
  [THEO, 'a<br><sl-mention hash="x">@X</sl-mention>', 'a<br><sl-mention hash="x">@X</sl-mention>'],
  [THEO, '<h1>big</h1><img src=x onerror=alert(1)>', 'big'],
  [THEO, '<<b>img src=x>1 < 2', '&lt;img src=x>1 &lt; 2'],
  [THEO, '<sl-mention hash="x" style="color:red">X', 'X'],
  [TEACHER, '<b>bold</b>', '<b>bold</b>'],
])('%s writes %s', async (author, text, newCommentText) => {
  const { comments } = contentPlatform().as(author);
  expect(await comments.addComment({ contextHash: 'spirit-ideas', text })).toMatchObject({
    newCommentText,
  });
});

/**
 * Takes the clients last, so that a row of the table can name its call before there is a platform.
 */
const comment = (contextHash: string) => (clients: Clients) =>
  clients.comments.addComment({ contextHash, text: 'Hello' });
const { NotFound, PermissionDenied } = Code;

// prettier-ignore
test.each<[string, string, (clients: Clients) => Promise<unknown>, Code]>([
  [THEO,      "comment on a teachers' post",       comment('exam-rooms'),     PermissionDenied],
  [THEO,      "reply under a teachers' post",      comment('exam-rooms-1'),   PermissionDenied],
  [READ_ONLY, 'comment',                           comment('spirit-ideas'),    PermissionDenied],
  [THEO,      'comment in a private group',        comment('robot-strategy'), NotFound],
  [MANAGER,   'comment in another school',         comment('staff-parking'),  NotFound],
  [MANAGER,   'comment on blocked content',        comment('blocked-text'),   NotFound],
  [THEO,      'answer a deleted comment',          comment('spirit-ideas-8'),  NotFound],
  [THEO,      'post an empty comment',             as => as.comments.addComment({ contextHash: 'spirit-ideas', text: ' <br>' }), Code.InvalidArgument],
  [THEO,      "read a private group's comments",   as => as.comments.fetchComments({ contextHash: 'robot-strategy' }), NotFound],
  [THEO,      "list a private group's likes",      as => list(as, 'likes', { contextHash: 'robot-strategy' }), NotFound],
  [TEACHER,   "delete a student's comment",        as => as.cleanup.delete(byContext('spirit-ideas-1')), PermissionDenied],
  [TEACHER,   'list reports',                      as => list(as, 'reports'), PermissionDenied],
  [TEACHER,   'list moderated content',            as => list(as, 'moderated'), PermissionDenied],
  [MANAGER,   'list the reports of all Sorlas',    as => list(as, 'reports', { global: true }), PermissionDenied],
  [MANAGER,   "resolve another school's report",   as => as.reports.resolve({ contextHash: 'staff-parking' }), NotFound],
])('%s cannot %s', async (person, _, call, code) => {
  // Content that is hidden from the person gives `NotFound`, as if it didn't exist, while an
  // action beyond their rights gives `PermissionDenied`. A refusal by either of the two calls in
  // `list` rejects the same promise.
  await expect(call(contentPlatform().as(person))).rejects.toMatchObject({ code });
});

test('a comment notifies its recipients once, and nobody who cannot see it', async () => {
  const { as, school } = contentPlatform();
  // The text ends with a bare `<` before "Hi", which must not swallow the word that `newsOf` looks
  // for.
  const say = (contextHash: string, ...mentioned: string[]) =>
    as(AMARA).comments.addComment({
      contextHash,
      text: `${mentioned.map(hash => `<sl-mention hash="${hash}">@X</sl-mention>`).join('')} <Hi`,
    });
  const newsOf = (person: string) =>
    notificationsOf(school, person).flatMap(({ title, body, display }) =>
      display.case === 'displayPerson' && body.includes('Hi') ? title : [],
    );
  // Amara mentions herself here, and below Mei is both answered and mentioned, so a notice to
  // oneself or a second one would show up in the exact lists. Theo can't see "robot-strategy".
  await say('spirit-ideas', THEO, AMARA);
  await say('spirit-ideas-1', 'mei-tanaka');
  await say('robot-strategy', THEO);
  expect(newsOf('ingrid-halvorsen')).toEqual(['Amara Okonkwo commented on what you shared']);
  expect(newsOf('mei-tanaka')).toEqual(['Amara Okonkwo replied to you']);
  expect(newsOf(THEO)).toEqual(['Amara Okonkwo mentioned you']);
  expect(newsOf(AMARA)).toEqual([]);

  // A kiosk opens with the ID number alone.
  const { studentId } = school.people.get(AMARA)!;
  const [news] = notificationsOf(school, THEO);
  expect(news!.display).toMatchObject({ value: { person: { personHash: AMARA, studentId: '' } } });
  expect(studentId).not.toBe('');

  // Titles are written when the news is read, so the new last name appears in a notification sent
  // before the change.
  storePerson(school, { ...school.people.get(AMARA)!, lastName: 'Okafor' });
  expect(newsOf(THEO)).toEqual(['Amara Okafor mentioned you']);
});

test('a report reaches the managers once, and deleting resolves it', async () => {
  const { as, school } = contentPlatform();
  const earlier = notificationsOf(school, MANAGER).length;
  await as(THEO).reports.report({ contextHash: 'spirit-ideas-5', reasonIndex: 2 });
  await as(AMARA).reports.report({ contextHash: 'spirit-ideas-5', reasonIndex: 3 });
  // The newest news comes first, so leaving out the last `earlier` entries keeps those that the
  // reports added. If there were none, `-0 || undefined` keeps the whole list, where `slice(0, 0)`
  // would be empty. Array lengths must match, so a second notification would fail. The action
  // opens the post, not the reported comment.
  expect(notificationsOf(school, MANAGER).slice(0, -earlier || undefined)).toMatchObject([
    { action: { case: 'actionReportedContent', value: { contentContextHash: 'spirit-ideas' } } },
  ]);
  expect(await list(as(MANAGER), 'reports')).toEqual([
    'spirit-ideas-5',
    'card-trade-1',
    'card-trade',
    'lunch-ranking',
  ]);

  // No call to `resolve` follows: deletion alone must move the report to the resolved ones.
  await as(MANAGER).cleanup.delete(byContext('spirit-ideas-5'));
  expect(await list(as(MANAGER), 'reports', { resolved: true })).toEqual([
    'spirit-ideas-5',
    'lost-hoodie',
    'quiz-answers',
  ]);
});

test("a super administrator opens and resolves another Sorla's report", async () => {
  const robin = contentPlatform().as(SUPERADMIN);
  // The report belongs to another school, so it takes `global` to list it.
  expect(await list(robin, 'reports')).not.toContain('staff-parking');
  expect(await list(robin, 'reports', { global: true })).toContain('staff-parking');
  expect(await robin.open('staff-parking')).toBeDefined();
  await robin.reports.resolve({ contextHash: 'staff-parking' });
  expect(await list(robin, 'reports', { global: true })).not.toContain('staff-parking');
});

// The words of a query may differ in case and stand apart: "Spirit" is in the title of
// "spirit-ideas" and "themes" in its body. The same query finds a post for Amara and nothing for
// Theo, who can't see it.
test.each([
  [THEO, 'spirit THEMES', ['spirit-ideas']],
  [THEO, 'ramp first', []],
  [AMARA, 'ramp first', ['robot-strategy']],
  [MANAGER, 'bean poles', ['new-beds']],
  [MANAGER, 'referee', []],
])('%s searches for "%s"', async (person, query, found) => {
  expect(await list(contentPlatform().as(person), 'search', { query })).toEqual(found);
});
