import { Permission } from '#domain/role/permission.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';

/** All schools of the region, the open one first. */
export const schoolsInOrder = (school: School): School[] => [
  school,
  ...school.region.schools.filter(one => one !== school),
];

/** Where the caller reads and changes a person: a super administrator also reaches other schools. */
export function schoolOfPerson(school: School, caller: Person, personHash: string): School {
  if (!hasPermission(school, caller, Permission.SUPERADMIN)) return school;
  return schoolsInOrder(school).find(({ people }) => people.has(personHash)) ?? school;
}
