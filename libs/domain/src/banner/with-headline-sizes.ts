interface HeadlineSizes {
  readonly minFontSize: number;
  readonly maxFontSize: number;
}

/** In percent of the banner's width. */
const DEFAULT_SIZE = 3;

/** A banner may name no font sizes. Its headline would then not be seen at all. */
export const withHeadlineSizes = <Options extends HeadlineSizes>(options: Options): Options => ({
  ...options,
  minFontSize: options.minFontSize || DEFAULT_SIZE,
  maxFontSize: options.maxFontSize || DEFAULT_SIZE,
});
