import { changedFields } from '#domain/equal/changed-fields.ts';

type Fields = Readonly<Record<string, unknown>>;

/**
 * Merges the changes that the user has made since the form was opened into the current values.
 * Composite fields are merged part by part, other fields as a whole.
 */
export function mergeChanges(
  current: Fields,
  opened: Fields,
  typed: Fields,
  composite: readonly string[] = [],
): Fields {
  const removed = Object.fromEntries(Object.keys(opened).map(key => [key, undefined]));
  const merged: Record<string, unknown> = {
    ...current,
    ...changedFields<Fields>(opened, { ...removed, ...typed }),
  };
  for (const key of composite) {
    merged[key] = mergeChanges(current[key] as Fields, opened[key] as Fields, typed[key] as Fields);
  }
  return merged;
}
