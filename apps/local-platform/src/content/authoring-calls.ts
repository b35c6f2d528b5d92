import type { HandlerContext } from '@connectrpc/connect';
import type { ContentInfoQuery } from '#generated/content_base';
import { callerOf } from '../caller.ts';
import { readDeltas } from '../read-deltas.ts';
import { type SchoolActor, actorOf } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import type { ContentKind } from './content-kind.ts';
import { requireAuthoring, requireEditable } from './content-rights.ts';
import { save, update } from './content-store.ts';

interface AuthoringRules<Info, Changes> {
  /** Returns what may be stored, or throws. `before` is what is stored already. */
  check(actor: SchoolActor, info: Info, before?: Info): Info;
  /** Applies a change set. Needed where its fields are not named like those of the record. */
  change?(info: Info, changes: Changes): Info;
}

export const AUTHORING_ACCESS = {
  new: 'signed in',
  update: 'signed in',
  getInfo: 'signed in',
} as const;

/** The calls with which the composer creates, changes and reads content whose data is its record. */
export function authoringCalls<Info extends object, Changes extends { contentHash: string }>(
  school: School,
  kind: ContentKind<Info>,
  rules: AuthoringRules<Info, Changes>,
) {
  return {
    new(info: Info, context: HandlerContext) {
      const actor = actorOf(school, callerOf(context));
      requireAuthoring(actor, kind);
      return { contentHash: save(school, kind, actor.person, rules.check(actor, info)).hash };
    },

    update(changes: Changes, context: HandlerContext) {
      const actor = actorOf(school, callerOf(context));
      const content = requireEditable(actor, changes.contentHash, kind);
      const { data } = content;
      const changed = rules.change?.(data, changes) ?? { ...data, ...readDeltas(changes) };
      return update(school, content, rules.check(actor, changed, data));
    },

    getInfo: ({ query }: ContentInfoQuery, context: HandlerContext) =>
      requireEditable(actorOf(school, callerOf(context)), query, kind).data,
  };
}
