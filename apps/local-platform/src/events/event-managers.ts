import { Permission } from '#domain/role/permission.ts';
import { isAuthor } from '../content/may-see.ts';
import type { Content } from '../content/placement.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';

/**
 * Returns the hashes of the people on the managers' list, which belongs to the event's context
 * hash.
 */
export const managersOf = (school: School, contextHash: string): string[] =>
  [...membershipLists(school).values()].find(
    list => list.listType === 'CONTENT_MANAGER' && list.contextHash === contextHash,
  )?.members ?? [];

/**
 * Whether the person may manage this event: its author, its managers, and people who manage all
 * events.
 */
export const mayManageEvent = (actor: SchoolActor, content: Content): boolean =>
  actor.has(Permission.EVENTS_MANAGE) ||
  isAuthor(actor, content) ||
  content.contextHashes.some(hash => managersOf(actor.school, hash).includes(actor.person.hash));
