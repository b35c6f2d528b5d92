import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { contentSession } from '#app/community/testing/content-session.ts';
import { ContentEmailService } from './content-email-service.ts';

it('fetches the allowed types once, and again after a failure', async () => {
  const { failing, calls } = await contentSession('clara-whitlock');
  const email = TestBed.inject(ContentEmailService);
  failing.add('config');
  await expect(email.getAllowedContentTypes()).rejects.toThrow();

  failing.clear();
  calls.length = 0;
  const observed = email.observeAllowedContentTypes();
  expect(await email.getAllowedContentTypes()).toContain('POST');
  expect(observed()).toContain('POST');
  expect(calls.filter(call => call === 'config')).toHaveLength(1);
});
