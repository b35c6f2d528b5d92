import type { HandlerContext } from '@connectrpc/connect';
import type { ContentInfoQuery } from '#generated/content_base';
import { callerOf } from '../caller.ts';
import { readDeltas } from '../read-deltas.ts';
import { type SchoolActor, actorOf } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import type { ContentKind } from './content-kind.ts';
import { requireAuthoring, requireEditable } from './content-rights.ts';
import { save, update } from './content-store.ts';
import type { Content } from './placement.ts';

interface AuthoringRules<Info, Changes> {
  /** Returns the data to store, or throws. `before` is the stored data. */
  check(actor: SchoolActor, info: Info, before?: Info): Info;
  /** Applies a change set. Required if its fields have other names than those of the record. */
  change?(info: Info, changes: Changes): Info;
}

/** Converts between the author's input and the stored data of a kind. */
interface AuthoringStore<Info, Data> {
  infoOf(content: Content<Data>): Info;
  save(author: Person, info: Info): Content<Data>;
  update(content: Content<Data>, info: Info): ReturnType<typeof update<Data>>;
}

export const AUTHORING_ACCESS = {
  new: 'signed in',
  update: 'signed in',
  getInfo: 'signed in',
} as const;

const plainStore = <Info>(school: School, kind: ContentKind<Info>): AuthoringStore<Info, Info> => ({
  infoOf: ({ data }) => data,
  save: (author, info) => save(school, kind, author, info),
  update: (content, info) => update(school, content, info),
});

/** The calls with which the composer creates, changes and reads content. */
export function authoringCalls<Info extends object, Changes extends { contentHash: string }>(
  school: School,
  kind: ContentKind<Info>,
  rules: AuthoringRules<Info, Changes>,
) {
  return storedAuthoringCalls(school, kind, rules, plainStore(school, kind));
}

/**
 * Does the same for kinds that store more than the author's input, such as the answers to a poll.
 */
export function storedAuthoringCalls<
  Info extends object,
  Data,
  Changes extends { contentHash: string },
>(
  school: School,
  kind: ContentKind<Data>,
  rules: AuthoringRules<Info, Changes>,
  store: AuthoringStore<Info, Data>,
) {
  return {
    new(info: Info, context: HandlerContext) {
      const actor = actorOf(school, callerOf(context));
      requireAuthoring(actor, kind);
      return { contentHash: store.save(actor.person, rules.check(actor, info)).hash };
    },

    update(changes: Changes, context: HandlerContext) {
      const actor = actorOf(school, callerOf(context));
      const content = requireEditable(actor, changes.contentHash, kind);
      const info = store.infoOf(content);
      const changed = rules.change?.(info, changes) ?? { ...info, ...readDeltas(changes) };
      return store.update(content, rules.check(actor, changed, info));
    },

    getInfo({ query }: ContentInfoQuery, context: HandlerContext) {
      const actor = actorOf(school, callerOf(context));
      return store.infoOf(requireEditable(actor, query, kind));
    },
  };
}
