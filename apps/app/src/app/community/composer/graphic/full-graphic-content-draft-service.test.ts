/*
 * Checks how a draft gets its background color on completion, both when its picture can't be
 * loaded and when a color is already set.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { contentSession } from '#app/community/testing/content-session.ts';
import { FullGraphicContentDraftService } from './full-graphic-content-draft-service.ts';

it('takes black for a picture that cannot be read, and leaves a chosen colour alone', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  await contentSession('robin-vale');
  const graphics = TestBed.inject(FullGraphicContentDraftService);
  const draft = { ...graphics.createEmptyDraft(), fullGraphicAsset: 'gone.png' };
  expect(await graphics.complete(draft)).toMatchObject({
    styleBackgroundColor: 'rgb(0,0,0)',
    styleLightContent: true,
  });
  // The set color ends the method before it loads anything, so the unreadable picture doesn't
  // matter.
  expect(await graphics.complete({ ...draft, styleBackgroundColor: '#203040' })).toEqual({});
});
