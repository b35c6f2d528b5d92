import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { type FailedModeration, describeModeration } from './failed-moderation.ts';
import { ModerationFailedComponent } from './moderation-failed-component.ts';

it.each<[FailedModeration, string[]]>([
  [{ textFailed: true, tags: ['darn'] }, ['darn is a potentially inappropriate word.']],
  [
    { textFailed: true, tags: ['darn', 'heck'], imageFailed: true, imageTags: ['violence'] },
    [
      'darn, heck are potentially inappropriate words.',
      'Your image may contain inappropriate content.',
    ],
  ],
  [{ imageTextFailed: true }, ['Text on your image was flagged as inappropriate.']],
  [
    { imageAndTextFailed: true, imageTags: ['darn'] },
    ['Your image may contain inappropriate content.', 'Text on your image was flagged as darn.'],
  ],
  [{ textFailed: true }, ['Content in your post was flagged as potentially inappropriate.']],
])('describes %j', (failure, expected) => {
  const lines = describeModeration(failure).map(({ text, value }) =>
    text.replace('{value}', value),
  );
  expect(lines).toEqual(expected);
});

it('shows flagged words as text', async () => {
  const lines = describeModeration({ textFailed: true, tags: ['<img src=x>'] });
  TestBed.inject(OverlayHost).openDialog(ModerationFailedComponent, { data: { lines } });
  await vi.waitFor(() => expect(document.querySelector('strong')?.textContent).toBe('<img src=x>'));
});
