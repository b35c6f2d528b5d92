import { changedFields } from './changed-fields.ts';
import { mergeLists } from './merge-lists.ts';

type Fields = Readonly<Record<string, unknown>>;

/** Returns what a field should contain after two people have changed it. `own` is the user's value. */
type Merger<Value> = (current: Value, opened: Value, own: Value) => Value;

/** The fields that aren't merged like all others, such as `mergeAudience` for roles. */
export type Mergers<T> = { readonly [Field in keyof T]?: Merger<T[Field]> };

/** Merges a list whose entries have their ID in another field than `id`. */
export const byId =
  <Key extends string>(idKey: Key) =>
  <Entry extends Readonly<Record<Key, unknown>>>(
    current: readonly Entry[],
    opened: readonly Entry[],
    own: readonly Entry[],
  ): readonly Entry[] =>
    mergeLists(current, opened, own, idKey);

/**
 * Merges the parts of a field one by one, such as filters. Their lists aren't merged, because an
 * empty filter lets everything through.
 */
export const byPart = <Value extends object>(current: Value, opened: Value, own: Value): Value =>
  mergeFields(current as Fields, opened as Fields, own as Fields) as Value;

/**
 * Merges the changes that the user has made since the form was opened into the current values. Lists
 * are merged entry by entry, and other fields as a whole, unless they have a merger of their own.
 */
export function mergeChanges<T extends object>(
  current: T,
  opened: T,
  typed: T,
  mergers: Mergers<T> = {},
): T {
  const [now, before, own] = [current, opened, typed] as [Fields, Fields, Fields];
  const merged = mergeFields(now, before, own);
  for (const [key, value] of Object.entries(merged)) {
    if (value === now[key]) continue;
    const merge = (mergers as Record<string, Merger<unknown>>)[key] ?? mergeValues;
    merged[key] = merge(now[key], before[key], value);
  }
  return merged as T;
}

/**
 * Like `mergeChanges`, although nobody knows which of the earlier attempts to save have arrived. A value
 * that was changed back since then counts as a change. `versions` are the record as it was opened, as
 * it was sent without an answer, and as the form contains it now.
 */
export const mergeAttempts = <T extends object>(
  current: T,
  versions: readonly T[],
  merge: Merger<T> = mergeChanges,
): T =>
  versions
    .slice(1)
    .reduce((merged, version, index) => merge(merged, versions[index]!, version), current);

const mergeValues: Merger<unknown> = (current, opened, own) =>
  Array.isArray(current) && Array.isArray(opened) && Array.isArray(own)
    ? mergeLists<unknown>(current, opened, own)
    : own;

function mergeFields(now: Fields, before: Fields, own: Fields): Record<string, unknown> {
  const removed = Object.fromEntries(Object.keys(before).map(key => [key, undefined]));
  return { ...now, ...changedFields<Fields>(before, { ...removed, ...own }) };
}
