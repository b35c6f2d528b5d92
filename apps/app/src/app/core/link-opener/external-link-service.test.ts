import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { ExternalLinkService } from './external-link-service.ts';
import { LinkOpenerService } from './link-opener-service.ts';

it.each([
  ['https://news.example/fair', true, { isAsked: true, opened: ['https://news.example/fair'] }],
  ['https://news.example/fair', false, { isAsked: true, opened: [] }],
  ['/legal/terms-of-service.html', true, { isAsked: false, opened: [] }],
  ['mailto:office@school.example', true, { isAsked: false, opened: [] }],
])('a link to %s, answered with %s', async (href, isConfirmed, { isAsked, opened }) => {
  const open = vi.fn();
  const modal = { confirm: () => Promise.resolve(isConfirmed) };
  TestBed.configureTestingModule({
    providers: [
      { provide: LinkOpenerService, useValue: { open } },
      { provide: SystemAlertModalService, useValue: modal },
    ],
  });
  TestBed.inject(ExternalLinkService).startup();
  const link = document.body.appendChild(Object.assign(document.createElement('a'), { href }));
  const word = link.appendChild(document.createElement('b'));

  const isFollowed = word.dispatchEvent(
    new MouseEvent('click', { bubbles: true, cancelable: true }),
  );
  await new Promise(resolve => setTimeout(resolve));
  link.remove();

  expect([isFollowed, open.mock.calls.flat()]).toEqual([!isAsked, opened]);
});
