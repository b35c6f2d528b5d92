/*
 * Checks which labels `optionFilter` finds and, since `toEqual` compares arrays, in which order.
 */
import { expect, test } from 'vitest';
import { optionFilter } from './option-filter.ts';

const options = ['Lucía Ferreira', 'Theo Lindqvist', 'Мария Иванова', 'Grade 7', 'Grade 17'].map(
  (label, value) => ({ label, value }),
);

// "lindqist" lacks a letter, yet is found without `forgivesTypos`. "(" must yield an empty list
// instead of an error.
test.each([
  ['', options.map(({ label }) => label)],
  ['lucia', ['Lucía Ferreira']],
  ['ferreira luc', ['Lucía Ferreira']],
  ['lindqist', ['Theo Lindqvist']],
  ['мария', ['Мария Иванова']],
  ['7', ['Grade 7', 'Grade 17']],
  ['grade 9', []],
  ['(', []],
])('"%s" finds %j', (term, labels) => {
  expect(optionFilter(options)(term).map(({ label }) => label)).toEqual(labels);
});

// In turn: a missing letter, a wrong one and two swapped ones.
test.each(['lindqvst', 'lindqvidt', 'lidnqvist'])('"%s" is one typing error from Theo', term => {
  const find = optionFilter(options, { forgivesTypos: true });
  expect(find(term).map(({ label }) => label)).toEqual(['Theo Lindqvist']);
});

test('puts labels that start with the term first, also among many matches', () => {
  // All 151 labels match, more than the 100 that are ranked, so `startingWith` has to move "Theo"
  // up from the end.
  const many = [...Array(150).keys(), 'Theo'].map(value => ({
    label: value === 'Theo' ? 'Theo' : `Room ${value}, Theatre`,
    value,
  }));
  const found = optionFilter(many)('th');
  expect(found).toHaveLength(151);
  expect(found[0]?.label).toBe('Theo');
});
