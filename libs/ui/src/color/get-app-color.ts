/** The colour of this name, `--sl-color-…` in tokens.css, for any CSS property. "surface" is the text's. */
export const getAppColor = (name: string): string => `var(--sl-color-${name})`;
