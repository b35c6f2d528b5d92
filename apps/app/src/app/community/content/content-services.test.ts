import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import { CommentViewSchema } from '#generated/comment';
import { FeedCommentSchema } from '#generated/content_view';
import { contentStore } from '#local-platform/content/content-store.ts';
import { ModerationFailedService } from '#app/shell/moderation/moderation-failed-service.ts';
import { CardUpdatesService } from './card-updates-service.ts';
import { ContentEmailService } from './content-email-service.ts';
import { LikeService } from './like-service.ts';
import { ContentReportService } from './content-report-service.ts';
import { contentSession } from '#app/community/testing/content-session.ts';

const POST = 'library-hours';

it('counts a like once in views from before and after it, and ends quick taps as the last one', async () => {
  const { school, calls, signIn } = await contentSession('theo-lindqvist');
  const likes = TestBed.inject(LikeService);
  await Promise.all([1, 2, 3].map(() => likes.toggleLike(POST)));

  expect([likes.likeCount(POST, 48, false), likes.likeCount(POST, 49, true)]).toEqual([49, 49]);
  expect(calls.filter(name => /like/i.test(name))).toEqual(['likePost']);
  expect(contentStore(school).placements.get(POST)!.likedBy).toContain('theo-lindqvist');

  await signIn('amara-okonkwo');
  expect(likes.isLiked(POST)).toBe(false);
});

it('knows which comments the user likes, also if only the feed says so', async () => {
  await contentSession('theo-lindqvist');
  const likes = TestBed.inject(LikeService);
  const load = (hash: string, likeCount: number, hasLiked?: boolean) => {
    const comment = create(CommentViewSchema, { commentContextHash: hash, likeCount, hasLiked });
    likes.complete([create(CommentViewSchema, { comment: [comment] })]);
    return [comment.hasLiked, likes.likeCount(hash, likeCount, comment.hasLiked)];
  };
  expect(load(POST, 3)).toEqual([false, 3]);
  await likes.toggleLike(POST);
  expect(load(POST, 4)).toEqual([true, 4]);

  const inFeed = { commentContextHash: 'spirit-ideas-3', hasLiked: true };
  likes.rememberFeed(create(FeedCommentSchema, inFeed));
  expect(load('spirit-ideas-3', 1)).toEqual([true, 1]);
  expect(load('spirit-ideas-3', 0, false)).toEqual([false, 0]);
});

it('takes a refused unlike back and says so', async () => {
  const { failing, notices } = await contentSession('theo-lindqvist');
  const likes = TestBed.inject(LikeService);
  failing.add('unlikePost');
  const toggling = likes.toggleLike(POST, true);
  expect(likes.isLiked(POST, true)).toBe(false);
  await toggling;
  expect(likes.isLiked(POST, true)).toBe(true);
  expect(notices()).toEqual([expect.stringContaining('Your like could not be removed')]);
});

it('applies a card update to earlier views, and not to one loaded later', async () => {
  await contentSession('theo-lindqvist');
  const updates = TestBed.inject(CardUpdatesService);
  const earlier = { totalCommentCount: 1 };
  updates.apply(POST, earlier);
  updates.update(POST, { totalCommentCount: 2 });
  expect(updates.apply(POST, earlier).totalCommentCount).toBe(2);
  expect(updates.apply(POST, { totalCommentCount: 5 }).totalCommentCount).toBe(5);
});

it('remembers reports for one person, until they are resolved or the backend has none', async () => {
  const { kept, failing, notices, signIn } = await contentSession('theo-lindqvist');
  const reports = TestBed.inject(ContentReportService);
  const target = { contextHash: POST };
  expect(await reports.submitNew(target, 2)).toBe(true);
  expect(reports.isReported(target)).toBe(true);

  await signIn('ravi-menon');
  expect(reports.isReported(target)).toBe(false);
  await reports.retrieveReportedUgc();
  expect(reports.isReported(target)).toBe(true);

  failing.add('resolve');
  expect(await reports.resolve(target)).toBe(false);
  expect([reports.isReported(target), notices().length]).toEqual([true, 1]);
  failing.clear();
  await reports.resolve(target);
  expect(reports.isReported(target)).toBe(false);
  expect(await reports.retrieveStats(false)).toMatchObject({ RESOLVED: 1 });

  await reports.retrieveReportedUgc();
  const key = 'slu~ravi-menon:reportedContextHashes_Maple Ridge Middle School';
  await expect.poll(() => kept.get(key)).toEqual(new Map());
});

it.each([
  ['publish', ['send', 'clear']],
  ['delete', ['clear']],
  ['edit', ['open']],
  [undefined, []],
] as const)(
  'keeps the e-mail and the draft of blocked content until its author decides: %s',
  async (choice, expected) => {
    await contentSession('clara-whitlock');
    const reports = TestBed.inject(ContentReportService);
    const answer = Promise.resolve(choice);
    const show = vi.spyOn(TestBed.inject(ModerationFailedService), 'show').mockReturnValue(answer);
    const done: string[] = [];
    const send = vi.spyOn(TestBed.inject(ContentEmailService), 'send');
    send.mockImplementation(() => Promise.resolve(void done.push('send')));
    const draft = { clear: () => done.push('clear'), open: () => done.push('open') };
    const verdict = {
      allPassed: false,
      allTextContentPassed: false,
      allImageContentPassed: false,
      allImageTextContentPassed: false,
      tags: ['rudeword'],
      imageTags: [],
    };
    const emailContentSend = { roleTypes: [], includeUnregistered: false };
    const target = { contentHash: 'c', contextHash: 'x', hasImage: false };
    const submission = { ...target, emailContentSend, draft };

    expect(reports.handleVerdict(verdict, submission)).toBe(false);
    expect(show.mock.calls[0]![0]).toMatchObject({ textFailed: true, imageFailed: false });
    expect(done).toEqual([]);
    await answer;
    expect(done.sort()).toEqual([...expected].sort());
    expect(!!reports.getDeletedReasons('x')).toBe(choice !== 'publish');

    reports.handleVerdict({ ...verdict, allPassed: true }, submission);
    expect(reports.getDeletedReasons('x')).toBeUndefined();
  },
);
