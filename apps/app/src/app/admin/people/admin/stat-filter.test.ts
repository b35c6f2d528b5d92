/*
 * Checks the pure functions behind the statistics without Angular. The entry helper builds a
 * protobuf statistic and converts it with toStatFilterEntry, so the conversion is exercised by the
 * tests that use the shared entries too. Selections are compared by object identity, which is why
 * the entries are created once and reused.
 */
import { create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { SorlaPeopleInfo_StatFilterSchema } from '#generated/people';
import {
  toExportFilter,
  toListFilter,
  toSlices,
  toStatFilterEntry,
  toggleFilter,
  totalLast,
} from './stat-filter.ts';

type Value = string | boolean;

/**
 * With the default numbers, 12 people of whom 5 are registered, unregistered becomes 12 - 5 = 7.
 * Without a key, the statistic gets no search filter.
 */
function entry(title: string, key = '', value: Value = '', statTotal = 12, registered = 5) {
  const values =
    typeof value === 'boolean'
      ? { case: 'boolValue' as const, value }
      : { case: 'stringValue' as const, value };
  const stat = create(SorlaPeopleInfo_StatFilterSchema, {
    statTitle: title,
    statTotal,
    registered,
    ...(key && { statSearchFilter: { keyValues: { [`searchData.${key}`]: { values } } } }),
  });
  return toStatFilterEntry(stat, key === 'registered');
}

const registered = entry('Registered', 'registered', true);
const pending = entry('Unregistered', 'registered', false);
const students = entry('Student', 'roleType', 'STUDENT');
const teachers = entry('Teacher', 'roleType', 'TEACHER', 12, 0);
/**
 * Neither primary nor filtering, which is how toggleFilter recognises the entry that clears the
 * roles.
 */
const total = entry('Total');

it('filters by one kind of registration and by all chosen roles', () => {
  // Two registration entries are now active, so they cancel out and no registered key appears in
  // the filter.
  const both = toggleFilter([registered], pending);
  expect(toListFilter(both, 'li')).toEqual({ query: 'li', 'searchData.archived': false });
  expect(toExportFilter(both)).toEqual({ registered: undefined, roleTypes: [] });

  // Presses the entries one after another, giving pending, students, teachers.
  const chosen = [students, teachers].reduce(toggleFilter, [pending]);
  expect(toExportFilter(chosen)).toEqual({
    registered: false,
    roleTypes: ['STUDENT', 'TEACHER'],
  });
  expect(toListFilter(chosen, '')).toMatchObject({
    'searchData.registered': false,
    'searchData.roleType': {
      op: { value: { value: [{ stringValue: 'STUDENT' }, { stringValue: 'TEACHER' }] } },
    },
  });
  // Pressing the total drops both roles but keeps the registration filter.
  expect(toggleFilter(chosen, total)).toEqual([pending]);
});

it('counts a role of which nobody has registered', () => {
  expect([teachers.unregistered, teachers.registered]).toEqual([12, 0]);
  expect([students.unregistered, students.registered]).toEqual([7, 5]);
  // No role is active, so all are candidates. The total goes because it has no search filter, the
  // teachers because their registered count is 0.
  const slices = toSlices([students, total, teachers], [registered]);
  expect(slices.map(({ title, value }) => `${title} ${value}`)).toEqual(['Student 5']);
  expect(totalLast([students, total, teachers])).toEqual([students, teachers, total]);
});

it('formats a share in percent, and an unknown number', () => {
  const text = (
    statNumber: Parameters<typeof create<typeof SorlaPeopleInfo_StatFilterSchema>>[1],
  ) => toStatFilterEntry(create(SorlaPeopleInfo_StatFilterSchema, statNumber), true).countText;
  // 0.125 * 100 is 12.5, which Math.round takes up to 13.
  expect(text({ statNumber: { case: 'statPercent', value: 0.125 } })).toBe('13%');
  // A count of 0 is a known number and must not turn into the dashes for an unset one.
  expect(text({ statNumber: { case: 'statCount', value: 0 } })).toBe('0');
  expect(text({})).toBe('--');
});
