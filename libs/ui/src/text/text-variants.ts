export type TextElement = 'h1' | 'h2' | 'h3' | 'h4' | 'h5' | 'h6' | 'p' | 'span' | 'label' | 'li';

/** The text styles with their default elements. tokens.css defines a class for each style. */
export const TEXT_VARIANTS = {
  'header-xxl': 'h1',
  'header-xxl-secondary': 'h1',
  'header-xl': 'h1',
  'header-xl-secondary': 'h1',
  'header-lg': 'h2',
  'header-lg-secondary': 'h2',
  'header-md': 'h3',
  'header-md-secondary': 'h3',
  'header-sm': 'h4',
  'header-sm-secondary': 'h4',
  'header-xs': 'h5',
  'header-xs-secondary': 'h5',
  header: 'h3',
  'body-md': 'p',
  'body-md-secondary': 'p',
  'body-sm': 'p',
  'body-sm-secondary': 'p',
  'body-xs': 'p',
  'body-xs-secondary': 'p',
  body: 'p',
  'label-md': 'span',
  'label-md-secondary': 'span',
  'label-sm': 'span',
  'label-sm-secondary': 'span',
  'label-xs': 'span',
  'label-xs-secondary': 'span',
  label: 'span',
} as const satisfies Record<string, TextElement>;
export type TextVariant = keyof typeof TEXT_VARIANTS;
