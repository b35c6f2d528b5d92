import type { Permission } from '#domain/role/permission.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type { Person, School } from '../school.ts';
import { grantsOf } from './grants.ts';

/**
 * Returns the permissions of a person: those of their role and those granted by settings and lists.
 * Overrides for the person take precedence.
 */
export function permissionsOf(school: School, person: Person): readonly Permission[] {
  const { permissions } = roleFromType(person.role);
  return withOverrides(person, [...permissions, ...grantsOf(school, person)]);
}

/** Whether the person has at least one of the permissions. */
export function hasPermission(school: School, person: Person, ...anyOf: Permission[]): boolean {
  return permissionsOf(school, person).some(permission => anyOf.includes(permission));
}

/** Use this only for permissions that no setting or list grants. Otherwise use `permissionsOf`. */
export const permissionsWithoutGrants = (person: Person): readonly Permission[] =>
  withOverrides(person, roleFromType(person.role).permissions);

function withOverrides({ permissionOverrides = {} }: Person, permissions: Iterable<Permission>) {
  const overridden = Object.keys(permissionOverrides).map(key => Number(key) as Permission);
  const all = new Set([...permissions, ...overridden]);
  return [...all].filter(permission => permissionOverrides[permission] ?? true);
}
