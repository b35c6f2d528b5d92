import type { SorlaRoleType } from './sorla-role-type.ts';

export const STAFF_ROLES: readonly SorlaRoleType[] = [
  'SUPERADMIN',
  'DISTRICT_MANAGER',
  'DISTRICT_LEADER',
  'SCHOOL_MANAGER',
  'OWNER',
  'MANAGER',
  'TEACHER',
  'STAFF',
];

export const isStaffRole = (role: string | undefined): boolean =>
  STAFF_ROLES.some(one => one === role);
