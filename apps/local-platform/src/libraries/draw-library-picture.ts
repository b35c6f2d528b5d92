/*
 * Turns a file name into an SVG string for one of the seeded pictures. The name is looked up in
 * the picture list, the motif is read from the icon package and put into a definition, and the
 * drawing then places that definition by reference as often as it needs. Wide pictures combine a
 * faint pattern with at most one large motif, while badges, stickers and hall passes are a disc
 * with one motif.
 */
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { createRandom } from '../seed/create-random.ts';
import { LIBRARY_PICTURES, type LibraryPicture, SQUARE, sizeOf } from './library-pictures.ts';

/** Returns the SVG of a seeded banner, sticker or poll background, or its square version. */
export function drawLibraryPicture(fileName: string): string | undefined {
  const isSquare = fileName.endsWith(SQUARE);
  const name = isSquare ? fileName.slice(0, -SQUARE.length) : fileName;
  const found = LIBRARY_PICTURES.find(one => one.name === name);
  // An unknown name ends here. The icon path below is built from the motif of the entry found, not
  // from the file name.
  if (!found) return undefined;
  // Without a headline, the motif is centered.
  const picture = isSquare ? { ...found, anchor: undefined } : found;
  const { width, height } = sizeOf(picture);
  // The square version cuts the middle out of the wide picture. For 1200 x 500 the box starts at x
  // = 350 and is 500 wide, so its center is x = 600, where a motif without a headline stands.
  const viewBox = isSquare ? [(width - height) / 2, 0, height, height] : [0, 0, width, height];
  const file = `@phosphor-icons/core/assets/fill/${picture.motif}-fill.svg`;
  const icon = readFileSync(createRequire(import.meta.url).resolve(file), 'utf8');
  // Only the content of the icon may remain, because it is nested in a group of the new SVG.
  const motif = icon.replace(/^<svg[^>]*>|<\/svg>\s*$/g, '');
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${viewBox[2]}" height="${viewBox[3]}" viewBox="${viewBox.join(' ')}" fill="#fff"><defs><g id="motif">${motif}</g></defs>${drawContent(picture)}</svg>`;
}

/** Draws the motif, which has a size of 256, around a point. */
const stamp = (x: number, y: number, size: number, opacity = 1, angle = 0) =>
  `<use href="#motif" opacity="${opacity}" transform="translate(${x} ${y}) rotate(${angle}) scale(${size / 256}) translate(-128 -128)"/>`;

function drawContent(picture: LibraryPicture): string {
  const { kind, color, anchor } = picture;
  const disc = `<circle cx="128" cy="128" r="128" fill="${color}"/>`;
  switch (kind) {
    case 'STICKER':
    case 'HALL_PASS':
      return disc + stamp(128, 128, 150);
    case 'BADGE':
      return `${disc}<circle cx="128" cy="128" r="110" fill="none" stroke="#FFD66B" stroke-width="10"/>${stamp(128, 128, 128)}`;
    case 'CHALLENGE_BG':
    case 'POLL_STYLE':
      return drawPattern(picture);
    case 'EVENT':
    case 'CHALLENGE_HEADER': {
      // The large motif stands opposite the headline. If the headline is centered, there is only
      // the pattern.
      const x = anchor === undefined ? 600 : [850, 0, 350][anchor % 3];
      // Columns 0 and 2 give 850 and 350. The middle column gives 0, which means no large motif:
      // anchor 4 has 4 % 3 = 1.
      if (!x) return drawPattern(picture);
      return `${drawPattern(picture)}<circle cx="${x}" cy="250" r="190" fill="${color}"/><circle cx="${x}" cy="250" r="190" opacity=".16"/>${stamp(x, 250, 240)}`;
    }
  }
}

function drawPattern(picture: LibraryPicture): string {
  const { width, height } = sizeOf(picture);
  // The name comes without the square ending, so both versions of a picture start from the same
  // input.
  const random = createRandom(picture.name);
  let pattern = `<rect width="${width}" height="${height}" fill="${picture.color}"/>`;
  for (let row = 0; row * 130 < height + 60; row++) {
    // Odd rows start 90 further right, half of the step of 180, so the motifs are staggered.
    for (let x = (row % 2) * 90; x < width + 60; x += 180) {
      pattern += stamp(x, row * 130, 56 + random.below(32), 0.08, random.below(60) - 30);
    }
  }
  return pattern;
}
