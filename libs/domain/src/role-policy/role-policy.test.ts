import { expect, it } from 'vitest';
import { getSorlaRolesFilteredForUserRole, maxAvailableRole } from './role-policy.ts';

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
