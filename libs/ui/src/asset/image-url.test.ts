import { afterEach, expect, it } from 'vitest';
import { toAssetUrl } from './asset-url.ts';
import { getImageUrl, getImageUrls } from './image-url.ts';

const picture = (...sizes: string[]) => ({
  size: Object.fromEntries(
    sizes.map(size => [
      size,
      { $typeName: 'common.ImageSize' as const, path: size, width: 1, height: 1 },
    ]),
  ),
});

afterEach(() => (globalThis.SORLA_ASSET_URL_PREFIX = undefined));

it.each([
  ['', ''],
  ['banners/oak.png', 'https://cdn.test/banners/oak.png'],
  ['/assets/oak.png', '/assets/oak.png'],
  ['//elsewhere.test/oak.png', '//elsewhere.test/oak.png'],
  ['http://elsewhere.test/oak.png', 'http://elsewhere.test/oak.png'],
])('finds the asset "%s" at "%s"', (path, url) => {
  globalThis.SORLA_ASSET_URL_PREFIX = 'https://cdn.test/';
  expect(toAssetUrl(path)).toBe(url);
});

it('uses the first size that exists', () => {
  expect(getImageUrl(picture('raw', 'large'), ['small', 'large'])).toBe('large');
  expect(getImageUrl(picture('raw'), ['small', 'large'])).toBe('raw');
  expect(getImageUrl(picture('raw'), 'small', '')).toBe('');
  expect(getImageUrl(undefined, 'small')).toBe('');
  expect(getImageUrls(picture('raw', 'large'), ['small', 'large'])).toEqual(['large']);
  expect(getImageUrls(picture('raw'), ['small'])).toEqual(['raw']);
  expect(getImageUrls(picture(), ['small'])).toEqual([]);
});
