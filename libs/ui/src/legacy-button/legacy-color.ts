/** The color names of the older buttons. */
export type LegacyColor = 'primary' | 'accent' | 'warn' | 'grey' | 'green' | 'light' | 'gradient';

/**
 * Returns the name of the color in tokens.css, unless the buttons define it themselves. "warn" is
 * red.
 */
export function legacyColorToken(color: LegacyColor): string | undefined {
  if (color === 'warn') return 'error';
  return color === 'primary' || color === 'gradient' ? undefined : color;
}
