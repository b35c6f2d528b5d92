export { type TextFit, calculateTextFit } from './calculate-text-fit.ts';
export { createHeadlineStyle } from './create-headline-style.ts';
export { loadFont } from './load-font.ts';
