import type { HandlerContext } from '@connectrpc/connect';
import { callerOf } from '../caller.ts';
import { contentStore } from '../content/content-store.ts';
import { noSuchContent, requireLive } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import { keptBy } from '../membership-list/list-rights.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import type { EventData } from './event-data.ts';
import { eventKind } from './event-kind.ts';
import { mayManageEvent } from './event-managers.ts';

/** Returns the event with this context hash. Throws if the caller can't see it. */
export function requireEvent(actor: SchoolActor, contextHash: string): Placement<EventData> {
  const placement = requireLive(actor, contextHash);
  if (!eventKind.is(placement.content)) throw noSuchContent();
  return placement as Placement<EventData>;
}

export function requireManagedEvent(
  school: School,
  context: HandlerContext,
  contextHash: string,
): {
  readonly actor: SchoolActor;
  readonly event: EventData;
  readonly placement: Placement<EventData>;
} {
  const actor = actorOf(school, callerOf(context));
  const placement = requireEvent(actor, contextHash);
  requireRight(mayManageEvent(actor, placement.content));
  return { actor, event: placement.content.data, placement };
}

/** The managers of an event may change the list of its managers. */
keptBy('CONTENT_MANAGER', (school, caller, { contextHash }) => {
  const placement = contentStore(school).placements.get(contextHash);
  const isEvent = placement && eventKind.is(placement.content);
  return !!isEvent && mayManageEvent(actorOf(school, caller), placement.content);
});
