import { expect, it } from 'vitest';
import { idNumberFinder } from './id-number-finder.ts';

const people = [
  { name: 'Ann', studentId: '01001' },
  { name: 'Bo', studentId: '1002' },
  { name: 'Cy', studentId: '01003' },
  { name: 'Di', studentId: '1003', isArchived: true },
  { name: 'Ed', studentId: '001004' },
  { name: 'Flo', studentId: '01004' },
  { name: 'Gus', studentId: '01005' },
  { name: 'Gus before', studentId: '01005', isArchived: true },
  { name: 'Hal', studentId: '000' },
  { name: 'Ida', studentId: '' },
];

it.each([
  ['1001', ['Ann']],
  [' 01001 ', ['Ann']],
  ['01002', ['Bo']],
  // The archived person has exactly this number.
  ['1003', []],
  ['01004', ['Flo']],
  ['1004', ['Ed', 'Flo']],
  ['1005', ['Gus']],
  ['0', ['Hal']],
  ['', []],
  ['100', []],
])('finds by the ID number "%s" in a file: %j', (studentId, names) => {
  expect(idNumberFinder(people)(studentId).map(({ name }) => name)).toEqual(names);
});
