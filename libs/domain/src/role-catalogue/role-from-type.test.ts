/*
 * Pins the number of permissions of each role, the one difference between teachers and staff, and
 * the exact matching of badge names.
 */
import { expect, it, vi } from 'vitest';
import { Permission } from '../role/permission.ts';
import { SorlaRoleType } from '../role/sorla-role-type.ts';
import { badgeRoleNameToSorlaRoleType, roleFromType } from './role-from-type.ts';

it.each([
  ['SUPERADMIN', 93],
  ['DISTRICT_MANAGER', 90],
  ['DISTRICT_LEADER', 44],
  ['SCHOOL_MANAGER', 46],
  ['OWNER', 90],
  ['MANAGER', 86],
  ['TEACHER', 41],
  ['STAFF', 40],
  ['STUDENT_LEADER', 26],
  ['STUDENT', 21],
  ['PARENT', 12],
  ['ATTENDEE', 12],
  ['READ_ONLY', 7],
  ['KIOSK', 1],
  ['CHEF', 0],
] as const)('gives %s its %i permissions', (role, count) => {
  // An edit to the permission table that changes a role's total must change its number here too.
  // CHEF is no known role and gets none.
  expect(roleFromType(role).permissions).toHaveLength(count);
});

it('lets staff do all that teachers may, but see deleted content', () => {
  const staff = roleFromType(SorlaRoleType.STAFF).permissions;
  // Both sides are copied before sorting, since sort works in place and the role objects are
  // shared.
  expect([...staff, Permission.CONTENT_ANY_GET_DELETED].sort()).toEqual(
    [...roleFromType(SorlaRoleType.TEACHER).permissions].sort(),
  );
});

it('finds a role by exactly the name on its badge', () => {
  // Keeps the expected warning out of the test output and counts it.
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  expect(badgeRoleNameToSorlaRoleType('Read-Only')).toBe(SorlaRoleType.READ_ONLY);
  expect(warn).not.toHaveBeenCalled();
  expect(badgeRoleNameToSorlaRoleType('read only')).toBeUndefined();
  expect(warn).toHaveBeenCalledOnce();
});
