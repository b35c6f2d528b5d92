import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import { CommentViewSchema } from '#generated/comment';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { SlCommentListViewComponent } from './sl-comment-list-view-component.ts';

const RESPONSE = 'library-hours';
const comment = (text: string, minute: number) =>
  create(CommentViewSchema, { text, commentContextHash: text, timestamp: BigInt(minute) });

async function open(comments = signal([comment('first', 1), comment('second', 2)])) {
  const fixture = TestBed.createComponent(SlCommentListViewComponent, {
    bindings: [
      inputBinding('contextHash', () => RESPONSE),
      inputBinding('comments', comments),
      inputBinding('commentCount', () => 2),
    ],
  });
  await fixture.whenStable();
  const shown = () => {
    TestBed.tick();
    const list = (fixture.nativeElement as HTMLElement).querySelectorAll('[data-comment]');
    return [...list].map(one => one.getAttribute('data-comment'));
  };
  return { comments, fixture, shown };
}

const post = (text: string) =>
  TestBed.inject(ContentEvents).emitCommentSuccess({
    parentContentContextHash: RESPONSE,
    replyContentContextHash: RESPONSE,
    newCommentContextHash: text,
    newCommentBody: text,
    newCommentPersonView: undefined,
  });

it('keeps a changed thread for the next visit, and older comments when a new page arrives', async () => {
  await contentSession('theo-lindqvist');
  Object.assign(Element.prototype, { scrollIntoView: vi.fn(), animate: vi.fn() });
  Object.assign(document, { elementFromPoint: () => null });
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
  expect(last.shown()).toEqual(['first', 'second', 'third', 'fourth']);
});
