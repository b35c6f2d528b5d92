/*
 * Tests the row conversion, the filters and the column values together, on one row with figures
 * and one with hardly any data.
 */
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { SorlaDashboardRowSchema } from '#generated/sorla_report';
import { COLUMN_SECTIONS } from './dashboard-columns.ts';
import { emptyFilters, rowTestOf } from './dashboard-filters.ts';
import { toDashboardRow } from './dashboard-row.ts';

const lab = toDashboardRow(
  create(SorlaDashboardRowSchema, {
    name: 'Lab School',
    state: 'WI',
    status: 2,
    districtId: 4,
    totalCount: 30,
    registeredCount: 20,
    registeredStudents: 15,
    unregisteredStudents: 5,
    rostering: 'SFTP',
    featureToggle: { hallPassEnabled: true },
    healthScoreStatsEntries: [
      { key: 'sorlaScore', value: { case: 'scoreValue', value: { score: 81, quality: 'GOOD' } } },
    ],
  }),
);
/**
 * Counts that aren't set default to 0, which covers a share of nobody. The city contains "ab" but
 * the name doesn't, so the search for "AB" also proves that cities aren't searched.
 */
const empty = toDashboardRow(create(SorlaDashboardRowSchema, { name: 'Oak', city: 'Abbey' }));

it.each<[Partial<ReturnType<typeof emptyFilters>>, string[]]>([
  [{}, ['Lab School', 'Oak']],
  [{ searchQuery: 'AB' }, ['Lab School']],
  [{ module: ['hallPassEnabled'] }, ['Lab School']],
  [{ module: ['hallPassEnabled', 'checkinEnabled'] }, []],
  [{ district: [3, 4], state: ['WI'], status: ['ACTIVE'] }, ['Lab School']],
  [{ district: [4], status: ['TRIAL'] }, []],
])('filters by %j', (filters, names) => {
  // Each case overrides only the filters that it names. The others stay empty and let both rows
  // pass.
  const shown = [lab, empty].filter(rowTestOf({ ...emptyFilters(), ...filters }));
  expect(shown.map(({ name }) => name)).toEqual(names);
});

// The lab has 30 - 20 = 10 staff, of whom 20 - 15 = 5 are registered, hence 50 percent.
it.each([
  ['Total Staff', 10, 0],
  ['% Registered Staff', 50, undefined],
  ['SIS', 'SFTP', 'N/A'],
  ['Health Score', 81, undefined],
  ['HP', true, undefined],
])('sorts and exports "%s" as %s, and as %s for an empty Sorla', (label, ...values) => {
  const columns = Object.values(COLUMN_SECTIONS).flatMap(section => Object.values(section).flat());
  const { value } = columns.find(column => column.label === label)!;
  expect([value(lab), value(empty)]).toEqual(values);
});
