/*
 * Tests the previews from the HTML input to the rendered elements, and the caching of the details
 * behind them. Both tests start a contentSession first; the second also uses the list of backend
 * calls it returns.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { contentSession } from '#app/community/testing/content-session.ts';
import { UgcLinksContentDirective } from './components/ugc-links-content-directive.ts';
import { UrlMetadataService } from './url-metadata-service.ts';

@Component({
  imports: [UgcLinksContentDirective],
  template: '<div [ugcLinksContent]="html()"></div>',
})
class BodyComponent {
  readonly html = signal('');
}

// Each row pairs the HTML with the visible top-level elements in order: a tag name, or the address
// for a preview. The second row has no paragraph, so its link is itself top-level and appears as
// "A". The broken site still shows its address, while the hidden one leaves only its paragraph.
test.each([
  ['<p>a.org, http://b.org</p><p>End</p>', ['P', 'https://a.org/', 'http://b.org/', 'P']],
  ['See logo.example.org now', ['A', 'https://logo.example.org/']],
  ['<p>https://broken.example.org</p>', ['P', 'https://broken.example.org/']],
  ['<p>https://hidden.example.org</p>', ['P']],
  ['<p><a href="mailto:a@b.org">x</a><a href="javascript:go()">y</a></p>', ['P']],
  ['<p><sl-mention hash="x">a.org</sl-mention></p>', ['P']],
])('%s gets its previews', async (html, expected) => {
  await contentSession('theo-lindqvist');
  const fixture = TestBed.createComponent(BodyComponent);
  fixture.componentInstance.html.set(html);
  await fixture.whenStable();
  // Hidden previews are still in the DOM, so the selector has to leave them out. Text nodes aren't
  // matched either.
  const shown = [
    ...(fixture.nativeElement as Element).querySelectorAll(':scope > div > :not([hidden])'),
  ];
  const describe = (one: Element) =>
    one.localName === 'sl-link-detail' ? one.querySelector('a')!.href : one.tagName;
  expect(shown.map(describe)).toEqual(expected);
});

test('a device asks about an address once a day', async () => {
  const { calls } = await contentSession('theo-lindqvist');
  const get = () => TestBed.inject(UrlMetadataService).get('https://news.example.org');
  const asked = () => calls.filter(name => name === 'get').length;
  await get();
  // The first call has finished, including its write to the storage, so this one is answered from
  // there and the count stays at 1.
  expect(await get()).toMatchObject({ publisher: 'The Maple Ridge Gazette' });
  expect(asked()).toBe(1);

  // 25 hours is past the service's limit of 24, so the stored entry is too old. The mocked time
  // applies to a single Date.now() call; later ones get the real time.
  vi.spyOn(Date, 'now').mockReturnValueOnce(Date.now() + 25 * 3_600_000);
  await get();
  expect(asked()).toBe(2);
});
