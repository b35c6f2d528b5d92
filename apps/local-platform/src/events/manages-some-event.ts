import { contentStore } from '../content/content-store.ts';
import { actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { mayManageEvent } from './event-managers.ts';

/** Whether the person manages an event. Students who do may choose people to invite. */
export function managesSomeEvent(school: School, person: Person): boolean {
  const actor = actorOf(school, person);
  return [...contentStore(school).contents.values()].some(
    one => one.typeString === 'event' && mayManageEvent(actor, one),
  );
}
