import type { ValueOf } from '#domain/type/value-of.ts';

export const TilesCarouselPreset = {
  LIST: 0,
  TWO_X_THREE: 1,
  THREE_X_THREE: 2,
  SIX_X_TWO: 3,
  THREE_X_FOUR: 4,
  VERT_LIST: 5,
} as const;
export type TilesCarouselPreset = ValueOf<typeof TilesCarouselPreset>;

/** The columns and rows of a panel. A list has one row, with as many tiles as fit. */
export const PANEL_SIZES: Record<TilesCarouselPreset, readonly [columns: number, rows: number]> = {
  [TilesCarouselPreset.LIST]: [0, 1],
  [TilesCarouselPreset.TWO_X_THREE]: [2, 3],
  [TilesCarouselPreset.THREE_X_THREE]: [3, 3],
  [TilesCarouselPreset.SIX_X_TWO]: [6, 2],
  [TilesCarouselPreset.THREE_X_FOUR]: [3, 4],
  [TilesCarouselPreset.VERT_LIST]: [1, 6],
};

/** The position of a tile. Tiles fill one panel after the other, row by row. */
export function placeTile(preset: TilesCarouselPreset, index: number) {
  const [columns, rows] = PANEL_SIZES[preset];
  if (!columns) return { column: index, row: 0, startsPanel: true };
  const panel = Math.floor(index / (columns * rows));
  const rest = index % (columns * rows);
  return {
    column: panel * columns + (rest % columns),
    row: Math.floor(rest / columns),
    startsPanel: rest === 0,
  };
}
