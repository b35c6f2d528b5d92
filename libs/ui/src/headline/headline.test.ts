/*
 * Checks the two ways of sizing a headline: in pixels for a fixed box, and as a style relative to
 * the width of the banner. The expected numbers follow from the formulas in the code, so a change
 * to its constants changes them too.
 */
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { Banner_HeadlineOptionsSchema } from '#generated/banner';
import { calculateTextFit } from './calculate-text-fit.ts';
import { createHeadlineStyle } from './create-headline-style.ts';

// At size 20, a line holds 20 characters and 3.7 lines fit, which is room for 74, so 70 fit. Size
// 21 has room for only 67. At size 14 there is room for 151, and each line break uses up a line of
// 28.6.
it.each([
  ['nothing', '', false, { fontSize: 29 }],
  ['a short text', 'Lunch', false, { fontSize: 29 }],
  ['a longer text', 'x'.repeat(70), false, { fontSize: 20 }],
  [
    'the same with line breaks',
    `${'x'.repeat(64)}\n\n\n\n\n\n`,
    false,
    { fontSize: 14, reducedTextLength: 66 },
  ],
  ['far too much', 'x'.repeat(500), false, { fontSize: 14, reducedTextLength: 151 }],
  ['a long line', 'x'.repeat(70), true, { fontSize: 14, reducedTextLength: 28 }],
])('fits %s into a box', (_text, text, singleLine, fit) => {
  expect(calculateTextFit(text, 200, 100, 29, 14, singleLine)).toEqual(fit);
});

it.each([
  [0, { top: '25%', left: '12.5%', right: '37.5%' }],
  [5, { top: '50%', transform: 'translateY(-50%)', right: '12.5%', left: '37.5%' }],
  [7, { bottom: '25%', left: '12.5%', right: '12.5%' }],
])('places a headline at anchor %i', (anchor, place) => {
  // The bare text has 4 of 8 characters, so the size is halfway between 4 and 8. Anchor 5 is row
  // 1, column 2: the middle right, where `offsetY` has no effect.
  const options = { anchor, offsetX: 0.125, offsetY: 0.25, minFontSize: 4, maxFontSize: 8 };
  const style = createHeadlineStyle(
    '<b>Fair</b>',
    create(Banner_HeadlineOptionsSchema, options),
    8,
  );
  expect(style).toMatchObject({ ...place, 'font-size': 'max(4px, 6cqi)', 'line-height': 'normal' });
});

it('shows the headline of a banner without sizes', () => {
  const style = createHeadlineStyle('Fair', create(Banner_HeadlineOptionsSchema), 46);
  // A short text would get more than the minimum if the two sizes differed, so both must default
  // to 3.
  expect(style['font-size']).toBe('max(3px, 3cqi)');
});
