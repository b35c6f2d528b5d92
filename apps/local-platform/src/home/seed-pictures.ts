/*
 * Draws SVG pictures as strings and stores them as files of a school. `storeSvg` writes to the
 * assets of the given school, and `storeMotif` does so with a drawing from the library. The garden
 * and the two constants are plain markup that belongs to no school until a caller stores it. These
 * three get their root element from `svg`.
 */
import { assets } from '../file-upload/assets.ts';
import { drawLibraryPicture } from '../libraries/draw-library-picture.ts';
import type { School } from '../school.ts';

/** Stores an SVG as an uploaded file of the school and returns its asset path. */
export function storeSvg(school: School, name: string, svg: string): string {
  // The school is not part of the path, so one name gives the same path in each school, and two
  // pictures of one school need different names.
  const path = `local-platform/assets/seed-${name}.svg`;
  assets(school).set(path, { type: 'image/svg+xml', bytes: new TextEncoder().encode(svg) });
  return path;
}

/** `motif` is the name of an event banner in the library. */
export const storeMotif = (school: School, motif: string): string =>
  storeSvg(school, motif, drawLibraryPicture(`event-${motif}`)!);

/**
 * The view box has the same size as the picture, so one unit in `content` is one pixel at the
 * natural size. `content` and `attributes` go in unescaped.
 */
const svg = (width: number, height: number, content: string, attributes = '') =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" ${attributes}>${content}</svg>`;

const repeat = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('');

/**
 * The point is the centre of the flower head. Twelve petals at steps of 30 degrees close the
 * circle. The disc comes last because its radius of 30 covers the petals' inner ends, which start
 * 20 from the centre. In the garden, heads at y 250 and 310 have stems down to 650 and 710, and
 * the bed hides these ends because it is drawn later, from 640 on.
 */
const sunflower = (x: number, y: number) =>
  `<g transform="translate(${x} ${y})"><path d="M0 0V400" stroke="#4C8A55" stroke-width="10"/>` +
  repeat(
    12,
    petal => `<ellipse cy="-52" rx="15" ry="32" fill="#F0B650" transform="rotate(${petal * 30})"/>`,
  ) +
  '<circle r="30" fill="#6B4632"/></g>';

/** Draws a raised bed with this number of sunflowers behind it. */
export const drawGarden = (sunflowers: number): string =>
  svg(
    1200,
    800,
    '<rect width="1200" height="800" fill="#D5E7EE"/>' +
      '<path d="M380 170h240M800 90h160" stroke="#F4F8FA" stroke-width="48" stroke-linecap="round"/>' +
      '<path d="M0 420Q280 280 600 390T1200 330V800H0Z" fill="#B5D0B0"/>' +
      repeat(17, post => `<path d="M${post * 72} 640V420l24-28 24 28v220Z" fill="#F2EBDD"/>`) +
      repeat(sunflowers, index =>
        sunflower(((index + 0.5) * 1200) / sunflowers, 250 + (index % 2) * 60),
      ) +
      repeat(
        7,
        index =>
          `<circle cx="${120 + index * 160}" cy="630" r="62" fill="${index % 3 === 1 ? '#8E4A68' : '#6FAF63'}"/>`,
      ) +
      '<path d="M0 640h1200v160H0Z" fill="#C99A62"/><path d="M0 720h1200M210 640v160M990 640v160" stroke="#AE8049" stroke-width="14"/>',
  );

export const QUOTE_GRAPHIC = svg(
  1000,
  700,
  '<rect width="1000" height="700" fill="#1D6A78"/><circle cx="500" cy="700" r="240" fill="#F0B650"/>' +
    '<g fill="#fff" font-family="sans-serif" font-weight="700" font-size="84" text-anchor="middle">' +
    '<text x="500" y="220">Be the reason</text><text x="500" y="330">somebody smiles</text></g>',
);

/** A design template with a slot of each kind. */
export const POSTER_TEMPLATE = svg(
  1000,
  1000,
  '<rect id="sorla_bg_1" width="1000" height="1000" fill="#2F5E8C"/>' +
    '<circle cx="880" cy="120" r="260" fill="#fff" opacity=".1"/>' +
    '<image id="sorla_image_1" x="380" y="170" width="240" height="240"/>' +
    '<g id="sorla_text_1" transform="translate(100 450)" data-sorla-input-label="Headline">' +
    '<text x="400" text-anchor="middle" font-size="96" font-weight="800" fill="#fff">Your headline</text>' +
    '<rect width="800" height="260" fill-opacity="0"/></g>',
  'data-sorla-svg="v2"',
);
