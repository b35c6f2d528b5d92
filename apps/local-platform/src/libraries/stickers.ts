/** The stickers of the banner library, by their hash: a colour, and a sign drawn on it. */
export const STICKERS: ReadonlyMap<string, readonly [color: string, sign: string]> = new Map([
  [
    'star',
    [
      '#C98A00',
      'M18 8l3 6.600 7 .800-5.200 4.800 1.400 7L18 23.700l-6.200 3.500 1.400-7L8 15.400l7-.800z',
    ],
  ],
  ['bus', ['#2F5E8C', 'M10 9h16v18h-3v-2H13v2h-3zm2 3v6h12v-6z']],
  ['note', ['#7A3B5D', 'M17 8h9v4h-7v12a4 4 0 1 1-2-3.500z']],
  ['cross', ['#B3372F', 'M15 9h6v6h6v6h-6v6h-6v-6H9v-6h6z']],
  ['bolt', ['#2E6650', 'M20 7l-9 13h6l-1 9 9-13h-6z']],
]);

/**
 * Does not check that the sticker exists. Encoding keeps the hash within one part of the path:
 * `a/b` becomes `a%2Fb`.
 */
export const stickerImage = (hash: string) => ({
  size: { raw: { path: `local-platform/stickers/${encodeURIComponent(hash)}.svg` } },
});

export function drawSticker(hash: string): string {
  // An unknown hash gives a gray disc instead of an error.
  const [color = 'gray', sign = ''] = STICKERS.get(hash) ?? [];
  // With `evenodd`, a shape inside another one stays open, such as the window of the bus,
  // whichever way it is drawn.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 36 36"><circle cx="18" cy="18" r="18" fill="${color}"/><path d="${sign}" fill="#fff" fill-rule="evenodd"/></svg>`;
}
