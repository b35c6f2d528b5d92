/** Colour names of the older buttons. */
export type LegacyColor = 'primary' | 'accent' | 'warn' | 'grey' | 'green' | 'light' | 'gradient';

/** The name of the colour in tokens.css, for those that aren't the buttons' own. Warnings were red. */
export function legacyColorToken(color: LegacyColor): string | undefined {
  if (color === 'warn') return 'error';
  return color === 'primary' || color === 'gradient' ? undefined : color;
}
