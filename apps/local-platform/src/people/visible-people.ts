import { Permission } from '#domain/role/permission.ts';
import { parentGroups } from '../groups/groups.ts';
import { hasPermission, permissionsWithoutGrants } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';

/** True for people who are responsible for a whole district, such as its owners. */
export const servesAllSchools = (person: Person): boolean =>
  permissionsWithoutGrants(person).includes(Permission.GROUP_ALLOW_ANY_PARENT_GROUP);

/**
 * Returns the schools of a district to which a person's rights are limited. Undefined if there is
 * no limit. In a district, people who don't belong to a school have no rights in any.
 */
export function ownSchools(school: School, caller: Person): readonly string[] | undefined {
  if (servesAllSchools(caller)) return undefined;
  const { parentGroup = [] } = caller;
  const isLimited = parentGroup.length || isDistrict(school);
  return isLimited ? parentGroup : undefined;
}

const isDistrict = (school: School): boolean =>
  getSetting(school, 'FEATURE_DISTRICT_ENABLED') && parentGroups(school).length > 0;

/**
 * Returns a function that checks whether the caller may see a person. In a district, many people
 * see only themselves and the people of their own school.
 */
export function isVisibleTo(
  school: School,
  caller: Person,
): (person: Pick<Person, 'hash' | 'parentGroup'>) => boolean {
  const own = ownSchools(school, caller);
  return ({ hash, parentGroup = [] }) =>
    !own || hash === caller.hash || parentGroup.some(group => own.includes(group));
}

/**
 * Whether all schools of a person are among the caller's own. Otherwise that person's account or role
 * would open other schools to the caller.
 */
export function isWithinOwnSchools(
  school: School,
  caller: Person,
  person: Person | undefined,
): boolean {
  const own = ownSchools(school, caller);
  if (!own || person?.hash === caller.hash) return true;
  if (!person?.parentGroup?.length || servesAllSchools(person)) return false;
  return person.parentGroup.every(group => own.includes(group));
}

/** Returns the people of these schools of a district, or everybody if it is undefined. */
export const peopleOfSchools = (school: School, schools: readonly string[] | undefined): Person[] =>
  [...school.people.values()].filter(
    ({ parentGroup = [] }) => !schools || parentGroup.some(group => schools.includes(group)),
  );

export const visiblePeople = (school: School, caller: Person): Person[] =>
  [...school.people.values()].filter(isVisibleTo(school, caller));

export function visiblePerson(school: School, caller: Person, hash: string): Person | undefined {
  const person = school.people.get(hash);
  return person && isVisibleTo(school, caller)(person) ? person : undefined;
}

/**
 * Whether the caller may open a person's profile pages: always their own, and those of others with
 * `VIEW_PROFILE`.
 */
export const mayViewPagesOf = (school: School, caller: Person, hash: string): boolean =>
  hash === caller.hash ||
  (hasPermission(school, caller, Permission.VIEW_PROFILE) && !!visiblePerson(school, caller, hash));
