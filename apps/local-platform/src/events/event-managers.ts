import { Permission } from '#domain/role/permission.ts';
import { managesAsAuthor } from '../content/may-see.ts';
import type { Content } from '../content/placement.ts';
import {
  type StoredMembershipList,
  membershipLists,
  presentMembers,
} from '../membership-list/membership-lists.ts';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import { newListId } from '../user-lists/list-ids.ts';

/** The list of an event's managers belongs to its context hash. */
const managerListOf = (school: School, contextHash: string): StoredMembershipList | undefined =>
  [...membershipLists(school).values()].find(
    list => list.listType === 'CONTENT_MANAGER' && list.contextHash === contextHash,
  );

/** Returns the hashes of the event's managers. */
export const managersOf = (school: School, contextHash: string): string[] =>
  presentMembers(school, managerListOf(school, contextHash));

export function moveManagers(school: School, from: string, to: string): void {
  const list = managerListOf(school, from);
  if (list) membershipLists(school).set(list.id, { ...list, contextHash: to });
}

export function copyManagers(school: School, from: string, to: string): void {
  const list = managerListOf(school, from);
  if (!list) return;
  const id = newListId(school);
  membershipLists(school).set(id, { ...list, id, contextHash: to });
}

/**
 * Whether the person may manage this event: its author, its managers, and people who manage all
 * events.
 */
export const mayManageEvent = (actor: SchoolActor, content: Content): boolean =>
  actor.has(Permission.EVENTS_MANAGE) ||
  managesAsAuthor(actor, content) ||
  content.contextHashes.some(hash => managersOf(actor.school, hash).includes(actor.person.hash));
