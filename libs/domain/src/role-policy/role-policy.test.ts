import { expect, it } from 'vitest';
import {
  getAssignableRoles,
  getSorlaRolesFilteredForUserRole,
  maxAvailableRole,
} from './role-policy.ts';

it.each([
  ['SUPERADMIN', ['SUPERADMIN', 'OWNER', 'MANAGER', 'ATTENDEE', 'READ_ONLY']],
  ['MANAGER', ['MANAGER', 'ATTENDEE', 'READ_ONLY']],
  ['TEACHER', []],
] as const)('lets %s of a conference give the roles %j', (role, roles) => {
  expect(getSorlaRolesFilteredForUserRole('CONFERENCE', role)).toEqual(roles);
});

it.each([
  ['OWNER', 'MANAGER', 'MANAGER'],
  ['TEACHER', 'OWNER', 'TEACHER'],
  ['OWNER', 'OWNER', 'OWNER'],
] as const)('takes of %s and %s the lower, %s, in either order', (a, b, lower) => {
  expect(maxAvailableRole('CONFERENCE', a, b)).toBe(lower);
  expect(maxAvailableRole('CONFERENCE', b, a)).toBe(lower);
});

it.each([
  ['DISTRICT_MANAGER', ['DISTRICT_LEADER', 'SCHOOL_MANAGER', 'OWNER']],
  ['OWNER', ['SCHOOL_MANAGER', 'OWNER']],
  ['SCHOOL_MANAGER', ['SCHOOL_MANAGER']],
  ['MANAGER', []],
] as const)('lets %s assign, of the highest roles, %j', (role, assignable) => {
  const asked = ['DISTRICT_LEADER', 'SCHOOL_MANAGER', 'OWNER'] as const;
  expect(asked.filter(one => getAssignableRoles('SORLA', role).includes(one))).toEqual(assignable);
});
