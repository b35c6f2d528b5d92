import { expect, it } from 'vitest';
import { dominantColorOf } from './dominant-color.ts';

const [WHITE, BLACK, GREY, NAVY, SKY] = [
  [255, 255, 255, 255],
  [0, 0, 0, 255],
  [120, 120, 120, 255],
  [10, 30, 90, 255],
  [150, 200, 250, 255],
];

it.each([
  ['the most frequent colour', [SKY, NAVY, NAVY], 'rgb(10,30,90)', true],
  ['not the white around it', [WHITE, WHITE, WHITE, SKY], 'rgb(150,200,250)', false],
  ['black for soft edges in black and white', [WHITE, WHITE, GREY, BLACK], 'rgb(0,0,0)', true],
  ['the grey of a grey picture', [WHITE, GREY, GREY, BLACK], 'rgb(120,120,120)', true],
  ['black for a transparent picture', [[90, 90, 200, 0]], 'rgb(0,0,0)', true],
])('finds %s', (_, pixels, color, isDark) => {
  expect(dominantColorOf(new Uint8ClampedArray(pixels.flat()))).toEqual({
    color,
    isDark,
  });
});
