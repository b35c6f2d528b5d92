import { groups, rankOf } from '../groups/groups.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { maySee } from './may-see.ts';
import { type Placement, ownerGroupHashOf } from './placement.ts';

/**
 * Returns the people to whom mails and text messages about the content go. Managers may read every
 * group, but hear only of their own.
 */
export function readersOf(school: School, placement: Placement): Person[] {
  const group = groups(school).get(ownerGroupHashOf(placement));
  return [...school.people.values()].filter(
    person =>
      !person.isArchived &&
      (!group || ['MEMBER', 'OWNER'].includes(rankOf(group, person) ?? '')) &&
      maySee(actorOf(school, person), placement),
  );
}
