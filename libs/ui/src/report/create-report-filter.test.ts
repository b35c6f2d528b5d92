import { signal } from '@angular/core';
import { expect, it } from 'vitest';
import { createReportFilter } from './create-report-filter.ts';

const start = new Date(2026, 4, 14);
const initial = { issuedTo: [] as unknown[], issuedBy: ['ravi'] as unknown[], startDate: start };
const createFilter = () =>
  createReportFilter(() => initial, {
    nonArrayKeys: ['startDate'],
    fieldsToReset: { issuedTo: ['issuedBy'] },
  });

it.each([
  ['issuedTo', undefined, []],
  ['issuedTo', '', []],
  ['issuedTo', { hash: 'noor' }, [{ hash: 'noor' }]],
  ['issuedTo', ['noor', 'kofi'], ['noor', 'kofi']],
  ['startDate', null, null],
] as const)('keeps %s set to %o as %o', (key, value, kept) => {
  const { filter, setAndApplyFilter } = createFilter();
  setAndApplyFilter(key, value);
  expect(filter()).toEqual({ ...initial, [key]: kept });
});

it('applies changes together, and returns a new object each time', () => {
  const { filter, setFilter, applyFilter, clearFilter } = createFilter();
  setFilter('issuedTo', 'noor');
  setFilter('issuedBy', 'dele');
  expect(filter()).toEqual(initial);
  applyFilter();
  const applied = filter();
  expect(applied).toEqual({ ...initial, issuedTo: ['noor'], issuedBy: ['dele'] });
  applyFilter();
  expect(filter()).not.toBe(applied);
  clearFilter();
  expect(filter()).toEqual(initial);
});

it('filters by the person of a table row, and resets the filters that would hide them', () => {
  const { filter, setAndApplyFilter } = createFilter();
  setAndApplyFilter('issuedBy', 'dele');
  setAndApplyFilter('issuedTo', { total: 12, person: { hash: 'noor' } }, true);
  expect(filter()).toEqual({ ...initial, issuedTo: [{ hash: 'noor' }] });
});

it('keeps choices while the defaults change, and clears them with their scope', () => {
  let today = 1;
  const scope = signal('first school');
  const { filter, setFilter, applyFilter } = createReportFilter(() => ({ day: today, grade: [] }), {
    scope,
  });
  setFilter('grade', '7');
  expect(filter()).toEqual({ day: 1, grade: [] });
  today = 2;
  applyFilter();
  expect(filter()).toEqual({ day: 2, grade: ['7'] });

  scope.set('second school');
  applyFilter();
  expect(filter()).toEqual({ day: 2, grade: [] });
});
