import { expect, test } from 'vitest';
import { TilesCarouselPreset, placeTile } from './tiles-carousel-preset.ts';

test.each([
  ['LIST', 6, [6, 0]],
  ['TWO_X_THREE', 5, [1, 2]],
  ['TWO_X_THREE', 12, [4, 0]],
  ['SIX_X_TWO', 13, [7, 0]],
  ['VERT_LIST', 7, [1, 1]],
] as const)('%s puts tile %i into column and row %j', (preset, index, place) => {
  const { column, row } = placeTile(TilesCarouselPreset[preset], index);
  expect([column, row]).toEqual(place);
});
