/*
 * Checks what remains of a comment draft around sending: which text is left afterwards, and when
 * the user is told that it may already be posted. The real draft service runs against a fake
 * identity and a fake comments service, so the fake `addComment` can act in the middle of a
 * submission.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { Identity } from '#platform/identity/identity.ts';
import { CommentDraftService } from './comment-draft-service.ts';
import { CommentsService } from './comments-service.ts';

it.each([
  { next: undefined, left: '' },
  { next: 'See you there', left: 'See you there' },
])('keeps "$left" if another tab has begun "$next" while a comment is sent', async test => {
  // There is no storage here, so the drafts stay in memory.
  vi.spyOn(console, 'error').mockReturnValue();
  // Injected only when called, because the testing module must be configured before the first
  // injection.
  const drafts = () => TestBed.inject(CommentDraftService);
  const addComment = async () => {
    expect(drafts().isSending('post')).toBe(true);
    // Changes the draft while `submitDraft` is waiting. The text then no longer equals the sent
    // "Great", so only the mark of the begun text is removed and the new text stays.
    if (test.next) drafts().saveToDraft('post', { text: test.next });
    await Promise.resolve();
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: Identity, useValue: { claims$: of({ person: { personHash: 'clara' } }) } },
      { provide: CommentsService, useValue: { addComment } },
    ],
  });
  drafts().saveToDraft('post', { text: 'Great' });
  await drafts().submitDraft('post');
  expect([drafts().textOf('post'), drafts().isSending('post')]).toEqual([test.left, false]);
});

it('says that a comment may have been posted, until its text is another one', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      { provide: Identity, useValue: { claims$: of({ person: { personHash: 'clara' } }) } },
      { provide: CommentsService, useValue: {} },
    ],
  });
  const drafts = TestBed.inject(CommentDraftService);
  // What is stored after a reload while the comment was sent.
  drafts.saveToDraft('post', { text: 'Great', begunText: 'Great' });
  expect(drafts.mayBePosted('post')).toBe(true);
  // Changes are merged, so `begunText` is still "Great" and no longer matches the text.
  drafts.saveToDraft('post', { text: 'Great!' });
  expect(drafts.mayBePosted('post')).toBe(false);
});
