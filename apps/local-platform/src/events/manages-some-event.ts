import { contentStore } from '../content/content-store.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { mayManageEvent } from './event-managers.ts';

/** Students who run an event choose whom they invite. */
export function managesSomeEvent(school: School, person: Person): boolean {
  const actor = actorOf(school, person);
  return [...contentStore(school).contents.values()].some(
    one => one.typeString === 'event' && mayManageEvent(actor, one),
  );
}
