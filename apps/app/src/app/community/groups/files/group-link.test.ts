import { expect, it } from 'vitest';
import { linkErrorOf, linkTitleErrorOf, toWebAddress } from './group-link.ts';

it.each([
  ['', 'You must provide a url'],
  ['https://example.org/a?b=1', undefined],
  ['example.org', undefined],
  ['beans', 'invalid url'],
  ['javascript:alert(1)', 'invalid url'],
  ['ftp://example.org', 'invalid url'],
  [`https://example.org/${'a'.repeat(255)}`, 'url must be 255 letters or less'],
])('the link "%s" is refused with: %s', (link, error) => {
  expect(linkErrorOf(link)).toBe(error);
});

it.each([
  ["Q&A: the cook's", 'Your link title contains invalid characters'],
  ["Q&A (the cook's)", undefined],
  ['Menú <b>', 'Your link title contains invalid characters'],
  ['The menu for the spring', 'Your link title must be 18 letters or less'],
])('the title "%s" is refused with: %s', (title, error) => {
  expect(linkTitleErrorOf(title)).toBe(error);
});

it('completes an address without a scheme', () => {
  expect(toWebAddress(' example.org/menu ')).toBe('https://example.org/menu');
});
