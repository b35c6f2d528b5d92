interface HeadlineSizes {
  readonly minFontSize: number;
  readonly maxFontSize: number;
}

/** In percent of the banner's width. */
const DEFAULT_SIZE = 3;

/** A banner may come without font sizes, and its headline would then be invisible. */
export const withHeadlineSizes = <Options extends HeadlineSizes>(options: Options): Options => ({
  ...options,
  minFontSize: options.minFontSize || DEFAULT_SIZE,
  maxFontSize: options.maxFontSize || DEFAULT_SIZE,
});
