/*
 * Checks which search texts find a person by name, ID number or address, on plain records and
 * without opening a school.
 */
import { expect, it } from 'vitest';
import { plain } from '#domain/name-search/plain.ts';
import type { Person } from '../school.ts';
import { isFoundBy } from './find-people.ts';

const person = {
  hash: 'x1',
  firstName: 'Lucía',
  lastName: 'Ferreira',
  studentId: '19877',
  email: 'l.ferreira@mapleridge.example',
} as Person;

// Only the start of an address counts: 'l.ferr' matches, while 'maple' occurs only after the @.
it.each([
  ['lucia f', true],
  ['ferreira lucia', true],
  ['ferreira, l', true],
  ['ferreira, m', false],
  ['198', true],
  ['l.ferr', true],
  ['l.ferreira@mapleridge.example', true],
  ['le', false],
  ['maple', false],
])('the search for "%s" finds her: %s', (text, isFound) => {
  expect(isFoundBy(person, text)).toBe(isFound);
});

// `isFoundBy` expects a converted text, so `plain` runs first, as in `findPeople`.
it.each([
  ['sayed', 'Al-Sayed'],
  ['al-sayed', 'Al-Sayed'],
  ['lopez', 'García-López'],
  ['garcia lopez', 'García-López'],
  ['O’Brien', "O'Brien"],
])('the search for "%s" finds %s', (text, lastName) => {
  expect(isFoundBy({ ...person, lastName }, plain(text))).toBe(true);
});
