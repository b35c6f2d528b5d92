import { isDeepEqual } from './is-deep-equal.ts';

type Entry = Readonly<Record<string, unknown>>;

/**
 * Applies what was added, changed or removed between `opened` and `own` to the current list, which
 * others may have changed meanwhile. If both have changed an entry, `own` wins. Entries with an ID
 * are recognized by it, and new ones have 0. Others are recognized by their content, so if both have
 * changed one of these records, the whole list is `own`.
 */
export function mergeLists<T>(
  current: readonly T[],
  opened: readonly T[],
  own: readonly T[],
  idKey = 'id',
): readonly T[] {
  if (isDeepEqual(current, opened)) return own;
  const hasId = (entry: T) => entry instanceof Object && idKey in entry;
  const isSame = (a: T, b: T) => {
    const id = hasId(a) && (a as Entry)[idKey];
    return id ? id === (b as Entry)[idKey] : isDeepEqual(a, b);
  };
  const find = (list: readonly T[], entry: T) => list.find(one => isSame(one, entry));
  const asNew = (entry: T) => (hasId(entry) ? { ...entry, [idKey]: 0 } : entry);
  const isGone = (entry: T) => !find(current, entry) && !find(own, entry);
  if (opened.some(entry => entry instanceof Object && !hasId(entry) && isGone(entry))) return own;

  const addedByOthers = current.filter(entry => !find(opened, entry));
  const savedBefore = new Set<T>();
  const merged = own.flatMap(entry => {
    const now = find(current, entry);
    const isChanged = !isDeepEqual(entry, find(opened, entry));
    if (now) return [isChanged ? entry : now];
    if (!isChanged) return [];
    // What the user has changed is kept, even if somebody has removed it.
    const added = asNew(entry);
    // An earlier attempt may have saved it, although the answer was lost.
    const saved = addedByOthers.find(
      one => !savedBefore.has(one) && isDeepEqual(asNew(one), added),
    );
    if (saved) savedBefore.add(saved);
    return [saved ?? added];
  });
  let place = 0;
  for (const entry of current) {
    const index = merged.findIndex(one => isSame(one, entry));
    if (index >= 0) place = index + 1;
    else if (addedByOthers.includes(entry)) merged.splice(place++, 0, entry);
  }
  return merged;
}
