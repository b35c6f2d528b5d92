import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { SystemAlertCloseEventType, SystemAlertModalService } from '#ui/alert-modal';
import { ExternalLinkService } from './external-link-service.ts';
import { LinkOpenerService } from './link-opener-service.ts';

const { CLOSE, CONFIRM } = SystemAlertCloseEventType;

it.each([
  ['https://news.example/fair', CONFIRM, { isAsked: true, opened: ['https://news.example/fair'] }],
  ['https://news.example/fair', CLOSE, { isAsked: true, opened: [] }],
  ['/legal/terms-of-service.html', CONFIRM, { isAsked: false, opened: [] }],
  ['mailto:office@school.example', CONFIRM, { isAsked: false, opened: [] }],
])('a link to %s, answered with %s', async (href, type, { isAsked, opened }) => {
  const open = vi.fn();
  const modal = { open: () => Promise.resolve({ closed: of({ type }) }) };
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
