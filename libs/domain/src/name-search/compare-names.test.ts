import { expect, it } from 'vitest';
import { compareNames } from './compare-names.ts';

const toName = (text: string) => {
  const [firstName = '', lastName = ''] = text.split(' | ');
  return { firstName, lastName };
};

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
