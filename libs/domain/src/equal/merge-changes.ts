import { changedFields } from './changed-fields.ts';
import { mergeLists } from './merge-lists.ts';

type Fields = Readonly<Record<string, unknown>>;

interface MergeOptions {
  /** Fields whose parts are merged one by one. */
  readonly compositeFields?: readonly string[];
  /** The name of the ID in the entries of a list, by its field. Defaults to "id". */
  readonly entryIds?: Readonly<Record<string, string>>;
}

/**
 * Merges the changes that the user has made since the form was opened into the current values. Lists
 * are merged entry by entry, and other fields as a whole.
 */
export function mergeChanges(
  current: Fields,
  opened: Fields,
  typed: Fields,
  { compositeFields = [], entryIds = {} }: MergeOptions = {},
): Fields {
  const removed = Object.fromEntries(Object.keys(opened).map(key => [key, undefined]));
  const merged: Record<string, unknown> = {
    ...current,
    ...changedFields<Fields>(opened, { ...removed, ...typed }),
  };
  for (const [key, own] of Object.entries(merged)) {
    const [now, before] = [current[key], opened[key]];
    if (own === now || !Array.isArray(own) || !Array.isArray(now) || !Array.isArray(before)) continue;
    merged[key] = mergeLists<unknown>(now, before, own, entryIds[key]);
  }
  for (const key of compositeFields) {
    merged[key] = mergeChanges(current[key] as Fields, opened[key] as Fields, typed[key] as Fields);
  }
  return merged;
}
