/*
 * Leaves a post in the local backend as if it had been published since the last attempt, stores
 * the draft and the note about that attempt, and only then runs `injectPublishingDraft`, whose
 * clean-up reads both. The draft must be gone afterwards, unless another text has taken its place
 * while the clean-up was waiting for an answer.
 */
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import { PostInfoSchema } from '#generated/post';
import { place, save } from '#local-platform/content/content-store.ts';
import { postKind } from '#local-platform/posts/post.ts';
import { DraftStore } from '#app/core/storage/draft-store.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import type { CreatedContent } from './created-content-service.ts';
import { createdKeyOf, injectPublishingDraft } from './inject-publishing-draft.ts';

const CLUB = { type: 'group', hash: 'garden-club' } as const;

it.each([
  ['clears a blocked draft that was published since', undefined, ''],
  ['keeps the next text that another tab has begun meanwhile', 'Peas', 'Peas'],
])('%s', async (_, next, expected) => {
  const { school } = await contentSession('theo-lindqvist');
  const text = { body: 'Beans' };
  const post = create(PostInfoSchema, text);
  const content = save(school, postKind, { hash: 'theo-lindqvist' }, post);
  const { contextHash } = place(school, content, CLUB).placement;
  const store = TestBed.inject(DraftStore);
  store.write('post', text, 0);
  // `sent` has to equal the place and draft that the clean-up puts together, or the text would
  // count as changed and nothing would be cleared.
  const note: CreatedContent = {
    contentHash: content.hash,
    sent: { place: CLUB.hash, draft: text },
    placement: { contextHash, place: CLUB.hash },
  };
  store.write(createdKeyOf('post'), note, 0);
  const metadata = TestBed.inject(ContentMetadataService);
  const fetch = metadata.fetchContentMetadata.bind(metadata);
  // `cleanUp` remembers 'Beans' before it asks for the metadata and compares after the answer.
  // Writing 'Peas' in between makes `clearPublished` find another text, so it clears only the
  // note.
  vi.spyOn(metadata, 'fetchContentMetadata').mockImplementation(async query => {
    const found = await fetch(query);
    if (next) store.write('post', { body: next }, 0);
    return found;
  });

  const { draft, publishing } = TestBed.runInInjectionContext(() => {
    const draft = injectDraft({ key: () => 'post', empty: () => ({ body: '' }) });
    const toSend = () => draft.value();
    const refresh = () => Promise.resolve();
    const options = { key: () => 'post', drafts: [draft], stored: toSend, toSend, refresh };
    return { draft, publishing: injectPublishingDraft(options) };
  });
  // `isLoaded` stays false while the clean-up is running, so the text is not compared too early.
  await vi.waitFor(() => {
    TestBed.tick();
    expect(publishing.isLoaded()).toBe(true);
  });
  expect(draft.value()).toEqual({ body: expected });
});
