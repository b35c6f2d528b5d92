import { contentStore, remove } from '../content/content-store.ts';
import { ownerGroupHashOf } from '../content/placement.ts';
import { schoolEvent } from '../school-event.ts';
import type { Person, School } from '../school.ts';
import { deletedGroups, groups } from './groups.ts';
import type { SchoolGroup } from './school-group.ts';

interface Deletion {
  readonly group: SchoolGroup;
  readonly by: Pick<Person, 'hash'>;
}

/** Emitted when a group and its content were deleted. */
export const groupDeleted = schoolEvent<Deletion>();

/** Also removes the group's content, since events stay visible to people who have answered them. */
export function deleteGroup(school: School, hash: string, by: Deletion['by']): void {
  const group = groups(school).get(hash);
  if (!group) return;
  for (const placement of contentStore(school).placements.values()) {
    if (ownerGroupHashOf(placement) === hash) remove(school, placement, by);
  }
  deletedGroups(school).set(hash, group);
  groups(school).delete(hash);
  groupDeleted.emit(school, { group, by });
}
