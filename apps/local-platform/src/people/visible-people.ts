import { Permission } from '#domain/role/permission.ts';
import { hasPermission, permissionsWithoutGrants } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';

/** True for people who are responsible for a whole district, such as its owners. */
export const servesAllSchools = (person: Person): boolean =>
  permissionsWithoutGrants(person).includes(Permission.GROUP_ALLOW_ANY_PARENT_GROUP);

/**
 * Returns the schools of a district to which a person's rights are limited. Undefined if there is
 * no limit.
 */
export function ownSchools(caller: Person): readonly string[] | undefined {
  return servesAllSchools(caller) || !caller.parentGroup?.length ? undefined : caller.parentGroup;
}

/**
 * Returns a function that checks whether the caller may see a person. In a district, many people
 * see only their own school.
 */
export function isVisibleTo(caller: Person): (person: Person) => boolean {
  const own = ownSchools(caller);
  return ({ parentGroup = [] }) => !own || parentGroup.some(group => own.includes(group));
}

export const visiblePeople = ({ people }: School, caller: Person): Person[] =>
  [...people.values()].filter(isVisibleTo(caller));

export function visiblePerson(school: School, caller: Person, hash: string): Person | undefined {
  const person = school.people.get(hash);
  return person && isVisibleTo(caller)(person) ? person : undefined;
}

/**
 * Whether the caller may open a person's profile pages: always their own, and those of others with
 * `VIEW_PROFILE`.
 */
export const mayViewPagesOf = (school: School, caller: Person, hash: string): boolean =>
  hash === caller.hash ||
  (hasPermission(school, caller, Permission.VIEW_PROFILE) && !!visiblePerson(school, caller, hash));
