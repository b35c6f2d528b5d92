import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';

/** The modules by their titles, in the order of the navigation. */
const STAFF_ORDER = [
  'My Tools',
  'Home',
  'Hall Pass',
  'Behaviors',
  'Events',
  'Groups',
  'People',
  'ID',
  'Points',
  'Check in',
  'FlexTime',
  'Schedule',
  'Settings',
  'Super Admin',
];
const STUDENT_ORDER = [
  'My Tools',
  'Home',
  'View ID',
  'Events',
  'Groups',
  'People',
  'ID',
  'Hall Pass',
  'Behaviors',
  'Points',
  'Check in',
  'FlexTime',
  'Schedule',
  'Settings',
  'Super Admin',
];
const STAFF: readonly (SorlaRoleType | undefined)[] = [
  'SUPERADMIN',
  'DISTRICT_MANAGER',
  'OWNER',
  'MANAGER',
  'TEACHER',
  'STAFF',
];

/**
 * Sorts the modules in the order for the person's role. Modules that the order doesn't contain come
 * first.
 */
export function sortModules<T extends { readonly title: string }>(
  modules: readonly T[],
  role: SorlaRoleType | undefined,
): T[] {
  const order = STAFF.includes(role) ? STAFF_ORDER : STUDENT_ORDER;
  return modules.toSorted((a, b) => order.indexOf(a.title) - order.indexOf(b.title));
}
