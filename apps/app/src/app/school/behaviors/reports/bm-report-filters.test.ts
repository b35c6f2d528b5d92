import { expect, it } from 'vitest';
import { filterFor } from './bm-report-filters.ts';

it.each([
  ['pbis_history', { types: [3] }],
  ['pbis_cons_types', { consTypes: [5] }],
  ['pbis_cons_history', { consTypes: [5], consID: 7, consequenceCategory: 0 }],
] as const)('%s ignores what was chosen in the other reports', (type, own) => {
  const shared = { issuedTo: ['noor'], grades: ['7'] };
  const chosen = { types: [3], consTypes: [5], consID: 7, consequenceCategory: 0 };
  expect(filterFor(type, { ...shared, ...chosen })).toEqual({ ...shared, ...own });
});
