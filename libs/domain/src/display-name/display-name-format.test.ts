import { expect, it } from 'vitest';
import { DisplayNameFormat, formatDisplayName } from './display-name-format.ts';

const { FIRST_L, FIRST_LAST, F_LAST, LAST_FIRST, L_FIRST, LAST_F } = DisplayNameFormat;

it.each([
  [' mary ann ', 'SMITH', FIRST_L, 'Mary Ann S'],
  [' mary ann ', 'SMITH', L_FIRST, 'S Mary Ann'],
  [' mary ann ', 'SMITH', LAST_FIRST, 'Smith Mary Ann'],
  ['kofi', "o'brien-SMITH", LAST_F, "O'Brien-Smith K"],
  ['JOSÉ', 'maría', FIRST_LAST, 'José María'],
  ['élodie', 'ÅKERMAN', F_LAST, 'É Åkerman'],
  ['', 'jones', F_LAST, 'Jones'],
  ['  ', 'lee', FIRST_LAST, 'Lee'],
  [undefined, undefined, FIRST_L, ''],
])('shows the name "%s" "%s" in format %i as "%s"', (first, last, format, shown) => {
  expect(formatDisplayName(first, last, format)).toBe(shown);
});
