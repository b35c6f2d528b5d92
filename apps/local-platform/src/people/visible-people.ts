import { Permission } from '#domain/role/permission.ts';
import { hasPermission, permissionsWithoutGrants } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';

/** True for those who are responsible for a whole district, such as its owners. */
export const servesAllSchools = (person: Person): boolean =>
  permissionsWithoutGrants(person).includes(Permission.GROUP_ALLOW_ANY_PARENT_GROUP);

/** The schools of a district to which a person is confined, or undefined if they see all. */
export function ownSchools(caller: Person): readonly string[] | undefined {
  return servesAllSchools(caller) || !caller.parentGroup?.length ? undefined : caller.parentGroup;
}

/** Checks whom a person may see and administer: everybody, or those of their own school in a district. */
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

/** Whose personal pages the caller may open: their own, and with `VIEW_PROFILE` those of others. */
export const mayViewPagesOf = (school: School, caller: Person, hash: string): boolean =>
  hash === caller.hash ||
  (hasPermission(school, caller, Permission.VIEW_PROFILE) && !!visiblePerson(school, caller, hash));
