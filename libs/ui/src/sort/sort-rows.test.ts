/*
 * Compares `sortRows` with a plain numeric collator, so that its faster paths cannot change the
 * order. The texts go through `compareTexts`, while the ID numbers, digits or empty throughout,
 * are compared as numbers.
 */
import { expect, it } from 'vitest';
import { sortRows } from './sort-rows.ts';

/**
 * Includes pairs that their first different character cannot decide alone, such as those with
 * accents, capitals, punctuation or leading zeros.
 */
const TEXTS = [
  ...[
    '',
    'ann',
    'Ann',
    'anna',
    'Ánn',
    'ann 9',
    'ann 10',
    'ann 010',
    'ann-b',
    'ann.b',
    'bob',
    'Bob',
  ],
  ...['e', 'é', 'e\u0301a', 'eb', 'Z', 'ß', 'st', 'x05', 'x4', 'x0041', 'x12b', 'x12', '12', '9a'],
];

it.each([
  ['texts', TEXTS],
  ['ID numbers', ['10', '9', '', '00123', '122', '124']],
])('sorts %s as a collator does, with 9 before 10', (_, texts) => {
  const collator = new Intl.Collator('en', { numeric: true });
  const rows = texts.map(name => ({ name }));
  const sorted = sortRows(rows, { active: 'name', direction: 'asc' }).map(({ name }) => name);
  expect(sorted).toEqual(texts.toSorted(collator.compare));
});
