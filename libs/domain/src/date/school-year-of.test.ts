import { expect, it } from 'vitest';
import { startOfSchoolYear } from './school-year-of.ts';

it.each([
  [new Date(2026, 6, 31), new Date(2025, 7, 1)],
  [new Date(2026, 7, 2), new Date(2026, 7, 1)],
])('the school year of %s began on %s', (day, start) => {
  expect(startOfSchoolYear(day)).toEqual(start);
});
