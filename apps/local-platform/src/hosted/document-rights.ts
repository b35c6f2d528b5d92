import { Permission } from '#domain/role/permission.ts';
import { PRESENCE, pushMessagesOf, realtimeEventsOf } from '../notifications/notice-paths.ts';
import { visiblePerson } from '../people/visible-people.ts';
import type { Member } from '../region.ts';
import { hasPermission } from '../roles/permissions-of.ts';

/**
 * People can read their own notices and, with `VIEW_PROFILE`, the events of people whom they may
 * see.
 */
export function mayRead({ person, school }: Member, collection: string): boolean {
  const [, owner = ''] = collection.split('/');
  if (collection === pushMessagesOf(person.hash)) return true;
  if (collection !== realtimeEventsOf(owner)) return false;
  return (
    owner === person.hash ||
    (hasPermission(school, person, Permission.VIEW_PROFILE) &&
      !!visiblePerson(school, person, owner))
  );
}

/** People can only write that they are present. The platform writes everything else. */
export const mayWrite = ({ person }: Member, collection: string, id: string): boolean =>
  collection === PRESENCE && id === person.hash;

export const mayDelete = (caller: Member, collection: string, id: string): boolean =>
  mayWrite(caller, collection, id) || collection === pushMessagesOf(caller.person.hash);
