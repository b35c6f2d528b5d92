import { Code, ConnectError } from '@connectrpc/connect';
import type { Actor } from '#domain/role/actor.ts';
import type { Person, School } from '../school.ts';
import { permissionsOf } from './permissions-of.ts';

/**
 * A person with their permissions, which are calculated only once for rules that check many items.
 */
export interface SchoolActor extends Actor {
  readonly school: School;
  readonly person: Person;
}

export function actorOf(school: School, person: Person): SchoolActor {
  const permissions = new Set(permissionsOf(school, person));
  return { school, person, role: person.role, has: permission => permissions.has(permission) };
}

export function requireRight(isAllowed: boolean): asserts isAllowed {
  if (!isAllowed) throw new ConnectError('You may not do this', Code.PermissionDenied);
}
