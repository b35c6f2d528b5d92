/*
 * Pins down how tolerant the comparison of names is, and how strict the rule for correcting a
 * spelling. Names are written as "first | last" to keep the tables readable.
 */
import { expect, it } from 'vitest';
import { compareNames, mayCorrect } from './compare-names.ts';

const toName = (text: string) => {
  const [firstName = '', lastName = ''] = text.split(' | ');
  return { firstName, lastName };
};

// "M." agrees with María because it begins the word, but Lucía is another middle name, which
// leaves only the last name in common.
it.each([
  ['Ana | López', 'same'],
  ['ANA MARIA | GARCIA-LOPEZ', 'same'],
  ['García | Ana', 'same'],
  ['Ana | García, Jr.', 'same'],
  ['Ana | Pérez', 'first'],
  ['Ben | García', 'last'],
  ['María | Pérez', 'none'],
  ['Ana | ', 'first'],
  ['Ana M. | López', 'same'],
  ['Ana Lucía | García', 'last'],
])('compares %s with Ana María | García López: %s', (name, expected) => {
  expect(compareNames(toName(name), toName('Ana María | García López'))).toBe(expected);
});

it('tells two families apart whose names begin alike', () => {
  expect(compareNames(toName('Omar | Al-Sayed'), toName('Omar | Al-Khatib'))).toBe('first');
});

// The old spelling comes first in a row, though mayCorrect takes it second. José | Nunez stays,
// because Jose would lose an accent while Núñez gains some.
it.each([
  ['NUNEZ | JOSE', 'José | Núñez', true],
  ['Jose | Nuñez', 'José | Núñez', true],
  ['García | Ana', 'Ana | García', true],
  ['Smith Jr. | John', 'John | Smith Jr.', true],
  ['José | Núñez', 'Jose | Núñez', false],
  ['José | Nunez', 'Jose | Núñez', false],
  ['José | Núñez', 'JOSÉ | NÚÑEZ', false],
  ['Jean | Dupont', 'Jean | DUPONT', false],
  ['Jean | Dupont', 'jean | dupont', false],
  ['Ana María | García', 'Ana | García', false],
  ['John | Smith Jr.', 'John | Smith', false],
  ['Ana | García', 'Ana | Pérez', false],
])('corrects the spelling of %s with %s: %s', (before, name, expected) => {
  expect(mayCorrect(toName(name), toName(before))).toBe(expected);
});
