/*
 * Runs `ContentPublisher` against the local backend to show what another attempt to publish does
 * with a post that an earlier one has left. In `authorSession`, `leave` makes that post and part
 * of the note about it, `publish` makes the next attempt with the note, and `placed` tells which
 * posts have a place and in which state. As `placed` reports each post once, a test has to call it
 * after every attempt whose result it wants to see apart. `leaveOutVerdict` hides the verdict from
 * the lookups that decide on the next step.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { addDays } from 'date-fns';
import { describe, expect, it, vi } from 'vitest';
import { type PostInfo, PostInfoSchema } from '#generated/post';
import { LongPollCardViewSchema } from '#generated/content_view';
import { Post } from '#generated/services/post';
import {
  contentPublished,
  contentStore,
  place,
  remove,
  save,
} from '#local-platform/content/content-store.ts';
import type { Content } from '#local-platform/content/placement.ts';
import { postKind } from '#local-platform/posts/post.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { GroupContentManager } from './content-manager-service.ts';
import { ContentPublisher, type PublishCalls } from './content-publisher.ts';
import { type CreatedContent, CreatedContentService } from './created-content-service.ts';
import { DEFAULT_PUBLISH_INFO, type PublishChanges } from './publish-info.ts';
import type { CreatedState } from './publish-steps.ts';

const CLUB = { type: 'group', hash: 'garden-club' } as const;
/**
 * 'club' is only compared with the place in the note. The backend gets `CLUB.hash` instead.
 */
const inClub = (body: string) => ({ place: 'club', draft: { body } });

async function authorSession(author: string) {
  const { school, notices } = await contentSession(author);
  const posts = TestBed.runInInjectionContext(() => grpcClient(Post));
  const manager = TestBed.inject(GroupContentManager);
  const { contents, placements } = contentStore(school);
  const known = new Set(contents.keys());
  /** Saves a post as an earlier attempt has left it. */
  const leave = (state: CreatedState, body: string) => {
    const post = create(PostInfoSchema, { body });
    // `state` decides only whether and when the post gets a place. Whether it is blocked depends
    // on the text, so 'blocked' needs a `body` such as 'A rudeword'.
    const content = save(school, postKind, { hash: author }, post);
    if (state === 'saved') return { contentHash: content.hash };
    const dates = state === 'scheduled' ? { publishAt: addDays(new Date(), 1) } : {};
    const { contextHash } = place(school, content, CLUB, dates).placement;
    return { contentHash: content.hash, placement: { contextHash, place: 'club' } };
  };
  const publish = (
    note: CreatedContent,
    body: string,
    changes: PublishChanges = {},
    calls: Partial<PublishCalls> = {},
  ) =>
    TestBed.inject(ContentPublisher).publishNew({
      created: signal(note),
      sent: inClub(body),
      calls: {
        placer: {
          isScheduled: () => !!changes.publishDate,
          // The changes reach the backend only through `move`. A post that is created anew
          // therefore appears at once, even if `changes` has a date to come.
          place: hash => manager.addContent(CLUB.hash, hash, DEFAULT_PUBLISH_INFO),
          move: (hash, contextHash) => manager.moveContent(CLUB.hash, hash, changes, contextHash),
        },
        create: () => posts.new({ body }),
        replace: contentHash => posts.update({ contentHash, ...toDeltas({ body }) }),
        ...calls,
      },
    });
  /** Returns the posts that have got a place since the last time. */
  const placed = () => {
    // Posts without a place count as known from now on too, but add no text, because they have no
    // `contextHashes`.
    const added = [...contents.values()].filter(({ hash }) => !known.has(hash));
    for (const { hash } of added) known.add(hash);
    return (added as Content<PostInfo>[]).flatMap(({ data: { body }, contextHashes }) =>
      contextHashes.map(hash => {
        const { state, publishAt } = placements.get(hash)!;
        // The store calls a post live even before its date, so one that is due tomorrow is told
        // apart here and reads 'Clover (scheduled)'.
        const shown = state === 'live' && publishAt > new Date() ? 'scheduled' : state;
        return shown === 'live' ? body : `${body} (${shown})`;
      }),
    );
  };
  return { school, notices, leave, publish, placed };
}

/** Some backends say only in a post's card, or nowhere, whether content is blocked. */
function leaveOutVerdict(isInCard: boolean) {
  const metadata = TestBed.inject(ContentMetadataService);
  const fetch = metadata.fetchContentMetadata.bind(metadata);
  vi.spyOn(metadata, 'fetchContentMetadata').mockImplementation(async options => {
    // Without `disableActions`, `find` has to ask for the card. A value of false would already
    // settle the matter.
    const { disableActions: _, ...known } = await fetch(options);
    return known;
  });
  if (isInCard) return;
  const cards = TestBed.inject(ContentDataCacheService);
  const retrieve = cards.retrieveContent.bind(cards);
  vi.spyOn(cards, 'retrieveContent').mockImplementation(async query => {
    const card = await retrieve(query);
    const view = { case: 'longPollCard', value: create(LongPollCardViewSchema) } as const;
    // A missing card has to stay missing, because `isBlockedInCard` takes that for a blocked post.
    return card && { ...card, view };
  });
}

describe.each([
  ['clara-whitlock', 'metadata'],
  ['clara-whitlock', 'card'],
  ['theo-lindqvist', 'metadata'],
  ['theo-lindqvist', 'card'],
])('after %s has tried to publish a post, whose %s contains the verdict,', (author, source) => {
  it.each<[CreatedState, string, string, string, string]>([
    // What became of it, with its text, and what is there after the author has published
    // this text again     a text whose answer was lost    another text
    ['saved', 'Clover', 'Clover', 'Weeds', 'Weeds'],
    ['blocked', 'A rudeword', 'A rudeword (blocked)', 'Weeds', 'Weeds'],
    ['scheduled', 'Clover', 'Clover (scheduled)', 'Weeds (scheduled)', 'Weeds (scheduled)'],
    ['visible', 'Clover', 'Clover', 'Weeds', 'Clover, Weeds'],
    ['placed', 'Clover', 'Clover', 'Weeds', 'Clover, Weeds'],
  ])('which is %s', async (state, text, ...expected) => {
    const session = await authorSession(author);
    // The state 'placed' means that neither source tells the verdict, so both are hidden there,
    // whatever `source` says. For the other states, 'card' hides it only in the metadata.
    if (state === 'placed' || source === 'card') leaveOutVerdict(state !== 'placed');
    // The page may have been reloaded before it learned where the content was placed.
    for (const isPlaceKnown of [true, false]) {
      const publish = async (note: Partial<CreatedContent>, wanted: string) => {
        const { contentHash, placement } = session.leave(state, text);
        // Without a placement, `find` takes the `contextHash` from the metadata, and the results
        // must be the same. As `placedBy` is missing too, the note counts as one of this visit,
        // and nothing is searched for repeatedly.
        const place = isPlaceKnown && placement ? { placement } : {};
        await session.publish({ contentHash, ...place, ...note }, wanted);
        return session.placed().join(', ');
      };
      // In the order of the columns: the same text again, a text whose answer was lost, and
      // another text. Each attempt starts from a post of its own. For 'visible', 'Weeds' replaces
      // 'Clover' if it may have arrived already, but otherwise becomes a second post.
      expect([
        await publish({ sent: inClub(text) }, text),
        await publish({ sending: inClub('Weeds') }, 'Weeds'),
        await publish({ sent: inClub(text) }, 'Weeds'),
      ]).toEqual(expected);
    }
  });
});

it.each(['clara-whitlock', 'theo-lindqvist'])(
  'shows neither the former nor the corrected text of %s too early',
  async author => {
    const { leave, publish } = await authorSession(author);
    const seen: string[] = [];
    // Listens before any post is left, so it would also notice if `leave` itself made one visible.
    contentPublished.on((_, { content }) => seen.push((content.data as PostInfo).body));
    const tomorrow = { publishDate: addDays(new Date(), 1) };
    const [known, unknown] = [leave('blocked', 'A rudeword'), leave('blocked', 'A rudeword')];
    await publish(known, 'Tomorrow', tomorrow);
    const { contentHash } = unknown;
    // The answer that names the place was lost.
    const note = TestBed.inject(CreatedContentService).beginPlacing({ contentHash });
    await publish(note, 'Tomorrow', tomorrow);
    // Null makes `isScheduled` false, so the text is replaced before the date is cleared. In the
    // other order, 'Clover' would be seen first.
    await publish(leave('scheduled', 'Clover'), 'Today', { publishDate: null });
    expect(seen).toEqual(['Today']);
  },
);

it('creates a post anew for another place, or if the earlier one was deleted', async () => {
  const { school, notices, leave, publish, placed } = await authorSession('theo-lindqvist');
  const elsewhere = leave('blocked', 'A rudeword');
  // The post really is in the club, but the note names another place. `find` then answers 'not
  // saved' without looking the post up, and the blocked one stays as it is.
  const placement = { ...elsewhere.placement!, place: 'another club' };
  await publish({ ...elsewhere, placement }, 'Weeds');
  expect(placed()).toEqual(['A rudeword (blocked)', 'Weeds']);

  const notes = TestBed.inject(CreatedContentService);
  for (const isPlaceKnown of [true, false]) {
    const deleted = leave('blocked', 'A rudeword');
    const { contentHash, placement } = deleted;
    const { placements } = contentStore(school);
    remove(school, placements.get(placement!.contextHash)!, { hash: 'clara-whitlock' });
    // With a date to come, `update` begins with `move`, so a deleted post has to be recognised in
    // that call too, not only in `replace`.
    const tomorrow = { publishDate: addDays(new Date(), 1) };
    await publish(isPlaceKnown ? deleted : notes.beginPlacing({ contentHash }), 'Weeds', tomorrow);
    // 'Weeds' isn't marked as scheduled despite the date, because `place` uses the default
    // settings here.
    expect(placed()).toEqual(['A rudeword (deleted)', 'Weeds']);
  }
  expect(notices()).toEqual([]);
});

it.each<[CreatedState, string, string]>([
  ['saved', 'Clover', 'Weeds'],
  ['blocked', 'A rudeword', 'A rudeword (deleted), Weeds'],
  ['scheduled', 'Clover', 'Clover (deleted), Weeds'],
  ['visible', 'Clover', 'Clover, Weeds'],
])(
  'deletes what it cannot replace only if nobody has seen it: %s',
  async (state, text, expected) => {
    const { leave, publish, placed } = await authorSession('theo-lindqvist');
    // With `sending`, the text counts as sent, so even the visible post gets as far as `replace`.
    // As a changed text, it would become a second post without that call.
    const note = { ...leave(state, text), sending: inClub('Weeds') };
    await publish(note, 'Weeds', {}, { replace: () => Promise.resolve(undefined) });
    // In the first row the former post isn't listed as deleted, because it never had a place.
    expect(placed().join(', ')).toBe(expected);
  },
);

it.each(['clara-whitlock', 'theo-lindqvist'])(
  'replaces a post of %s each time it is blocked, until a moderator publishes it',
  async author => {
    const { school, leave, publish, placed } = await authorSession(author);
    leaveOutVerdict(true);
    const post = leave('blocked', 'A rudeword');
    await publish({ ...post, sent: inClub('A rudeword') }, 'Another rudeword');
    await publish({ ...post, sent: inClub('Another rudeword') }, 'The last rudeword');
    // Stands for the moderator's decision. From now on people can see the text, so the next one
    // must not replace it.
    contentStore(school).placements.get(post.placement!.contextHash)!.state = 'live';
    await publish({ ...post, sent: inClub('The last rudeword') }, 'Weeds');
    expect(placed()).toEqual(['The last rudeword', 'Weeds']);
  },
);

it('waits for content that the backend was still placing when the page was reloaded', async () => {
  const { school, leave, publish, placed } = await authorSession('clara-whitlock');
  const { contentHash } = leave('saved', 'Clover');
  const look = vi.spyOn(TestBed.inject(ContentMetadataService), 'fetchContentMetadata');
  // Another visit than the current one makes `findMetadata` repeat its search: up to eleven looks,
  // from 10,000 down to 0 milliseconds in steps of 1000.
  const note = { contentHash, sent: inClub('Clover'), placedBy: 'an earlier visit' };
  const attempt = publish(note, 'Clover');
  // The first look happens before `publish` returns its promise, so its result is there already.
  // Waiting for it to fail ensures that the post gets its place during the pause, and that only a
  // later look can find it.
  await expect(look.mock.results[0]!.value).rejects.toThrow();
  place(school, contentStore(school).contents.get(contentHash)!, CLUB);
  await attempt;
  // Without the search, the post would count as merely saved and be placed a second time.
  expect(placed()).toEqual(['Clover']);
});
