import type { Permission } from '#domain/role/permission.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import type { Person, School } from '../school.ts';
import { grantsOf } from './grants.ts';

/** What a person may do: their role's permissions plus grants. Their own overrides win over both. */
export function permissionsOf(school: School, person: Person): readonly Permission[] {
  const { permissions } = roleFromType(person.role);
  return withOverrides(person, [...permissions, ...grantsOf(school, person)]);
}

/** Whether the person has at least one of the permissions. */
export function hasPermission(school: School, person: Person, ...anyOf: Permission[]): boolean {
  return permissionsOf(school, person).some(permission => anyOf.includes(permission));
}

/** Enough for a permission that no setting or list grants. Everywhere else use `permissionsOf`. */
export const permissionsWithoutGrants = (person: Person): readonly Permission[] =>
  withOverrides(person, roleFromType(person.role).permissions);

function withOverrides({ permissionOverrides = {} }: Person, permissions: Iterable<Permission>) {
  const overridden = Object.keys(permissionOverrides).map(key => Number(key) as Permission);
  const all = new Set([...permissions, ...overridden]);
  return [...all].filter(permission => permissionOverrides[permission] ?? true);
}
