import { Permission } from '#domain/role/permission.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';

/** Returns all schools of the region, the caller's open one first. */
export const schoolsInOrder = (school: School): School[] => [
  school,
  ...school.region.schools.filter(one => one !== school),
];

/**
 * Returns the school in which the caller can read and change a person. For super administrators, it
 * may be another than the open one.
 */
export function schoolOfPerson(school: School, caller: Person, personHash: string): School {
  if (!hasPermission(school, caller, Permission.SUPERADMIN)) return school;
  return schoolsInOrder(school).find(({ people }) => people.has(personHash)) ?? school;
}
