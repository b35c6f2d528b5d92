/*
 * Composes an SVG photo from a random scene and a row of portraits in front of it. One generator,
 * made from the seed, supplies the format, the scene and the details within the scene, in that
 * order. Adding or moving a draw therefore changes the pictures that existing seeds produce.
 */
import { type Random, createRandom } from '../seed/create-random.ts';
import { drawPortrait } from '../student-id/draw-portrait.ts';

/** The formats of the photos that phones and cameras take. */
const SIZES = [
  [1200, 800],
  [1200, 900],
  [800, 800],
  [800, 1200],
  [1600, 900],
] as const;

type Scene = (width: number, height: number, random: Random) => string;

const repeat = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('');

/**
 * The share is measured from the bottom: 0.3 of a height of 800 fills everything below y = 560.
 */
const ground = (width: number, height: number, color: string, share = 0.3) =>
  `<path fill="${color}" d="M0 ${height * (1 - share)}h${width}v${height}H0z"/>`;

/**
 * SVG paints in document order, so each scene starts with a background over the whole area and
 * adds nearer shapes after it.
 */
const SCENES: readonly Scene[] = [
  // Hills and trees
  (width, height, random) =>
    `<path fill="#CFE5EE" d="M0 0h${width}v${height}H0z"/><circle cx="${width * 0.8}" cy="${height * 0.2}" r="70" fill="#F2CE70"/>` +
    `<path fill="#9DC49A" d="M0 ${height * 0.6}Q${width * 0.3} ${height * 0.42} ${width * 0.6} ${height * 0.58}T${width} ${height * 0.5}V${height}H0z"/>` +
    repeat(3 + random.below(3), tree => {
      // Each tree has a slot of a fifth of the width. At 1200, the slots are centered on 120, 360
      // and so on, before the random shift.
      const x = ((tree + 0.5) * width) / 5 + random.below(60);
      return `<path fill="#6B4632" d="M${x - 9} ${height * 0.5}h18v${height * 0.2}h-18z"/><circle cx="${x}" cy="${height * 0.45}" r="${70 + random.below(40)}" fill="#4C8A55"/>`;
    }),
  // The gym
  (width, height) =>
    `<path fill="#E9DFC9" d="M0 0h${width}v${height}H0z"/>${ground(width, height, '#D9A765', 0.35)}` +
    `<path fill="#3C7A7E" d="M0 ${height * 0.5}h${width}v${height * 0.15}H0z"/>` +
    `<path fill="#F7F3EA" stroke="#8B3E3E" stroke-width="8" d="M${width * 0.62} ${height * 0.08}h170v120h-170z"/><path fill="none" stroke="#D96A2E" stroke-width="10" d="M${width * 0.62 + 45} ${height * 0.08 + 120}h80"/>`,
  // The stage
  (width, height) =>
    `<path fill="#7A2E45" d="M0 0h${width}v${height}H0z"/>` +
    repeat(
      9,
      fold =>
        `<path fill="#5F2236" d="M${(fold * width) / 9} 0h${width / 30}v${height}h-${width / 30}z"/>`,
    ) +
    `<path fill="#F2CE70" opacity=".25" d="M${width * 0.5} 0l${width * 0.35} ${height}h-${width * 0.7}z"/>${ground(width, height, '#8A5A3B', 0.14)}`,
  // The art room
  (width, height, random) =>
    `<path fill="#EFE6D8" d="M0 0h${width}v${height}H0z"/>` +
    repeat(4, frame => {
      const color = random.pick(['#E0A63F', '#5E93B0', '#B8573F', '#5E7F6B']);
      // At a width of 1200, frames are 200 wide and start every 300 from x = 40, so they don't
      // touch.
      return `<path fill="${color}" stroke="#fff" stroke-width="14" d="M${40 + (frame * width) / 4} ${height * 0.1}h${width / 6}v${height * 0.28}h-${width / 6}z"/>`;
    }) +
    ground(width, height, '#C9A27C', 0.2),
];

/** Draws a photo with these people in it, as an SVG. */
export function drawPhoto(seed: string, people: readonly string[]): string {
  const random = createRandom(seed);
  const [width, height] = random.pick(SIZES);
  // Portraits are 15% wider than their share of the width, so neighbors overlap like people in a
  // group. Four people at 1200 by 800 get 345 each instead of 300, and a single person is limited
  // to 600 by the height. The maximum avoids a division by zero for a photo without people.
  const size = Math.min(height * 0.75, (width / Math.max(1, people.length)) * 1.15);
  const portraits = people.map((hash, index) => {
    // Centers the portrait in its slot. The outer ones may start slightly left of 0 and are
    // cropped by the edge of the photo.
    const x = ((index + 0.5) * width) / people.length - size / 2;
    const box = `x="${x}" y="${height - size}" width="${size}" height="${size}"`;
    // Nests the portrait as an inner SVG with its own position and drops its background square, so
    // that the scene shows behind the person. Both replacements match the exact text of the
    // portrait's markup. If that text changes, they silently do nothing.
    return drawPortrait(hash)
      .replace('<svg xmlns="http://www.w3.org/2000/svg"', `<svg ${box}`)
      .replace(/<path fill="[^"]*" d="M0 0h96v96H0z"\/>/, '');
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${random.pick(SCENES)(width, height, random)}${portraits.join('')}</svg>`;
}
