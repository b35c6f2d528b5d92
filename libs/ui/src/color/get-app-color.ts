/**
 * Returns the CSS value of a color name, which is defined as `--sl-color-…` in tokens.css.
 * "surface" is the text color.
 */
export const getAppColor = (name: string): string => `var(--sl-color-${name})`;
