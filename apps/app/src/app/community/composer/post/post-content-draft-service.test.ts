/*
 * Checks that the verdict on an updated post is about its new content and not about a picture that
 * it no longer has. A post with a blocked picture is published first, then the picture and the
 * body change in one update. Each row names the new body and the verdict expected for it.
 */
import { readFileSync } from 'node:fs';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { contentStore, place } from '#local-platform/content/content-store.ts';
import { assets } from '#local-platform/file-upload/assets.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { PostContentDraftService } from './post-content-draft-service.ts';

it.each([
  ['Look', undefined],
  ['a rudeword', { allPassed: false, allImageContentPassed: true }],
])('judges "%s" without the blocked picture that was replaced', async (body, verdict) => {
  const { school } = await contentSession('helen-marchetti');
  const [blocked, fine] = ['blocked.png', 'fine.svg'];
  const bytes = new Uint8Array(readFileSync('apps/local-platform/samples/flagged-picture.png'));
  assets(school).set(blocked, { type: 'image/png', bytes });
  const svg = new TextEncoder().encode('<svg width="4" height="3"></svg>');
  assets(school).set(fine, { type: 'image/svg+xml', bytes: svg });
  const posts = TestBed.inject(PostContentDraftService);
  const draft = { assets: [blocked], title: '', body: 'Look' };
  const { contentHash } = await posts.submitNew(draft);
  const content = contentStore(school).contents.get(contentHash)!;
  const { allPassed } = place(school, content, { type: 'sorla' }).verdict.moderationResult!;
  // Makes sure that the picture was blocked at first. Otherwise the first row could pass without
  // testing anything.
  expect(allPassed).toBe(false);

  const saved = await posts.load(contentHash);
  const updated = await posts.submitUpdate(contentHash, { assets: [fine], body }, saved);
  // Without an expected verdict, the answer must have no moderation result at all.
  expect(updated.moderationResult).toEqual(verdict && expect.objectContaining(verdict));
  expect((await posts.load(contentHash)).assets).toEqual([fine]);
});
