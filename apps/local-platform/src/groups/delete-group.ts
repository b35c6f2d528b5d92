import { contentStore, remove } from '../content/content-store.ts';
import { ownerGroupHashOf } from '../content/placement.ts';
import type { Person, School } from '../school.ts';
import { groups } from './groups.ts';

/** Also removes the group's content, since events stay visible to people who have answered them. */
export function deleteGroup(school: School, hash: string, by: Pick<Person, 'hash'>): void {
  for (const placement of contentStore(school).placements.values()) {
    if (ownerGroupHashOf(placement) === hash) remove(school, placement, by);
  }
  groups(school).delete(hash);
}
