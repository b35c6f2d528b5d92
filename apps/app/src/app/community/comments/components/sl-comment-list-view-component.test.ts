/*
 * Renders the comment list on its own and checks which comments it shows and how many it reports
 * to cards. Each test awaits `contentSession` before it calls `open`, then sends posts as events
 * and reads the result back through `shown`. Calling `open` again with the same signal plays the
 * user's next visit, because the kept thread belongs to the page in that signal.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { beforeEach, expect, it, vi } from 'vitest';
import { type CommentView, CommentViewSchema } from '#generated/comment';
import { seedThreads } from '#local-platform/comments/seed-comments.ts';
import { contentStore } from '#local-platform/content/content-store.ts';
import { CardUpdatesService } from '#app/community/content/card-updates-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { CommentsService } from '../comments-service.ts';
import { SlCommentListViewComponent } from './sl-comment-list-view-component.ts';

const RESPONSE = 'library-hours';
/**
 * The text doubles as the context hash, so the lists of hashes in the assertions read like the
 * thread itself.
 */
const comment = (text: string, minute: number) =>
  create(CommentViewSchema, { text, commentContextHash: text, timestamp: BigInt(minute) });

beforeEach(() => {
  // The list calls these on its elements when it reveals a comment. With `elementFromPoint`
  // returning null, no comment counts as visible, so `keepInView` ends without scrolling.
  Object.assign(Element.prototype, { scrollIntoView: vi.fn(), animate: vi.fn() });
  Object.assign(document, { elementFromPoint: () => null });
});

async function open(comments = signal([comment('first', 1), comment('second', 2)])) {
  const fixture = TestBed.createComponent(SlCommentListViewComponent, {
    bindings: [
      inputBinding('contextHash', () => RESPONSE),
      inputBinding('comments', comments),
      inputBinding('commentCount', () => 2),
    ],
  });
  await fixture.whenStable();
  // The tick renders pending changes and runs the effect that hands the thread to `keepThread`. A
  // test must therefore call this after a post and before `destroy`, or the next visit would lack
  // the comment.
  const shown = () => {
    TestBed.tick();
    const list = (fixture.nativeElement as HTMLElement).querySelectorAll('[data-comment]');
    return [...list].map(one => one.getAttribute('data-comment'));
  };
  return { comments, fixture, shown };
}

/** Returns the number of comments on a card that was loaded before they change. */
function watchCount(): () => number {
  const card = { commentCount: 2 };
  const count = () => TestBed.inject(CardUpdatesService).apply(RESPONSE, card).commentCount;
  expect(count()).toBe(2);
  return count;
}

/**
 * Without a `target` the comment answers the content itself; otherwise `target` is the hash of the
 * comment being answered.
 */
const post = (text: string, target = RESPONSE) =>
  TestBed.inject(ContentEvents).emitCommentSuccess({
    parentContentContextHash: RESPONSE,
    replyContentContextHash: target,
    newCommentContextHash: text,
    newCommentBody: text,
    newCommentPersonView: undefined,
  });

it('keeps a changed thread for the next visit, and older comments when a new page arrives', async () => {
  await contentSession('theo-lindqvist');
  const { comments, fixture, shown } = await open();
  post('third');
  expect(shown()).toEqual(['first', 'second', 'third']);
  fixture.destroy();

  const again = await open(comments);
  expect(again.shown()).toEqual(['first', 'second', 'third']);
  // A like brings the newest comments with the response, which here are fewer.
  comments.set([comment('third', 3), comment('fourth', 4)]);
  expect(again.shown()).toEqual(['first', 'second', 'third', 'fourth']);
  again.fixture.destroy();

  const last = await open(comments);
  expect(last.shown()).toEqual(['first', 'second', 'third', 'fourth']);
  // The page can arrive before the answer to the call.
  post('fourth');
  // The list finds this hash in its thread and skips adding it, so 'fourth' appears once.
  expect(last.shown()).toEqual(['first', 'second', 'third', 'fourth']);
});

it('counts only comments that the next visit shows, if the thread is left while others load', async () => {
  await contentSession('theo-lindqvist');
  // The promise stays open until the test calls `answer`, which lets the page arrive after the
  // list has been destroyed.
  let answer!: (page: CommentView[]) => void;
  const newest = new Promise<CommentView[]>(resolve => (answer = resolve));
  vi.spyOn(TestBed.inject(CommentsService), 'fetchComments').mockReturnValue(newest);
  const count = watchCount();
  const { comments, fixture, shown } = await open();
  post('mine');
  expect(shown()).toEqual(['first', 'second', 'mine']);
  fixture.destroy();
  answer([comment('theirs', 3), comment('mine', 4)]);
  // The list began to await this promise first, so its own continuation has run by the time the
  // test goes on.
  await newest;
  // Both sides are 3: the two initial comments and 'mine'. Counting 'theirs' as well would give 4,
  // although the kept thread doesn't contain it.
  expect((await open(comments)).shown()).toHaveLength(count());
});

it('loads the replies that did not come with their comment, and keeps them', async () => {
  const { school } = await contentSession('theo-lindqvist');
  const { placements } = contentStore(school);
  const place = placements.get('spirit-ideas-1')!;
  seedThreads(
    school,
    place,
    // The newest ones are deleted.
    Array.from({ length: 23 }, (_, index) => ['mei-tanaka', index < 18 ? `${index}` : '']),
  );
  const page = await TestBed.inject(CommentsService).fetchComments('spirit-ideas', 1);
  const count = watchCount();
  const { fixture, shown } = await open(signal(page));
  // Leaves out 'mine' and 'mine too', whose hashes are their texts.
  const replies = () => shown().filter(hash => hash?.startsWith('spirit-ideas-1-'));
  const link = () =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')].find(({ textContent }) =>
      textContent.includes('previous comments'),
    );
  expect(replies()).toHaveLength(10);
  post('mine', 'spirit-ideas-1');
  post('mine too', 'mine');
  expect(shown()).toContain('mine too');
  expect(link()?.textContent).toContain('View 15 previous comments');
  seedThreads(school, place, [['mei-tanaka', 'Written meanwhile']]);
  link()!.click();
  // The 10 replies shown, the 15 missing and the one written meanwhile make 26.
  await expect.poll(replies).toHaveLength(26);
  expect(link()).toBeUndefined();
  // The three are 'mine', 'mine too' and the reply written meanwhile. The 15 loaded replies were
  // part of the count before, so they don't raise it.
  expect(count()).toBe(2 + 3);
});
