import { Permission } from '#domain/role/permission.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';

/** Returns all schools of the region, the caller's open one first. */
export const schoolsInOrder = (school: School): School[] => [
  school,
  ...school.region.schools.filter(one => one !== school),
];

/**
 * Returns the school whose record of a person super administrators read and change: the open one if
 * the person belongs to it, or else another one to which they belong. Only of people who have left
 * everywhere does it return a former school.
 */
export function homeOf(school: School, personHash: string): School | undefined {
  const records = schoolsInOrder(school).flatMap(one => {
    const person = one.people.get(personHash);
    return person && !person.visitorFrom ? { school: one, person } : [];
  });
  return (records.find(({ person }) => !person.isArchived) ?? records[0])?.school;
}

/**
 * Returns the school in which the caller can read and change a person. For super administrators, it
 * may be another than the open one.
 */
export function schoolOfPerson(school: School, caller: Person, personHash: string): School {
  if (!hasPermission(school, caller, Permission.SUPERADMIN)) return school;
  return homeOf(school, personHash) ?? school;
}
