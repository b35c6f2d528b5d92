// prettier-ignore
export const TEAM_COLORS = [
  '#85649e', '#78efd9', '#e67aa0', '#d6e261', '#e2ab56', '#1d47b9', '#91bcad',
  '#db6578', '#1d9fb9', '#daac64', '#4ba0cb', '#003366', '#2b55c3', '#6FEF99',
] as const;

/** Above this relative luminance, black has more contrast than white. */
const LIGHT_FROM = 0.179;

/**
 * Returns a team's color, or one from the palette for its position, and a text color that is
 * readable on it.
 */
export function teamColors(color: string, position: number) {
  const full = color.replace(/^#(\w)(\w)(\w)$/, '#$1$1$2$2$3$3');
  const fill = /^#[\da-f]{6}$/i.test(full) ? full : TEAM_COLORS[position % TEAM_COLORS.length]!;
  const linear = (at: number) => {
    const value = parseInt(fill.slice(at, at + 2), 16) / 255;
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
  };
  const luminance = 0.2126 * linear(1) + 0.7152 * linear(3) + 0.0722 * linear(5);
  return { fill, text: luminance > LIGHT_FROM ? 'black' : 'white' };
}
