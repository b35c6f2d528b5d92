import { groups, rankOf } from '../groups/groups.ts';
import { isReachable } from '../notifications/is-reachable.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { maySee } from './may-see.ts';
import { type Placement, ownerGroupHashOf } from './placement.ts';

/**
 * Returns the people to whom mails and text messages about the content go. Managers may read every
 * group, and super administrators every Sorla, but they hear only of their own.
 */
export function readersOf(school: School, placement: Placement, what: 'post' | 'text'): Person[] {
  const group = groups(school).get(ownerGroupHashOf(placement));
  const isConcerned = (person: Person) =>
    group ? ['MEMBER', 'OWNER'].includes(rankOf(group, person) ?? '') : !person.visitorFrom;
  return [...school.people.values()].filter(
    person =>
      isReachable(school, person.hash, what) &&
      isConcerned(person) &&
      maySee(actorOf(school, person), placement),
  );
}
