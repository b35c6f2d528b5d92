import { isDeepEqual } from './is-deep-equal.ts';

type Entry = Readonly<Record<string, unknown>>;

/**
 * Applies what was added, changed or removed between `opened` and `own` to the current list, which
 * others may have changed meanwhile. If both have changed an entry or the order, `own` wins. Entries
 * with an ID are recognized by it, and new ones have 0. Others are recognized by their content, so if
 * both have changed one of these records, the whole list is `own`.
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

  const unseen = current.filter(entry => !find(opened, entry));
  // An entry that was sent without an answer may have got its ID only now, or lost it because somebody
  // has removed the entry since.
  const addedByOthers = unseen.filter(
    entry => !find(opened, asNew(entry)) && !find(opened.map(asNew), entry),
  );
  const savedBefore = new Set<T>();
  const merged = own.flatMap(entry => {
    const now = find(current, entry);
    const isChanged = !isDeepEqual(entry, find(opened, entry));
    if (now) return [isChanged ? entry : now];
    const added = asNew(entry);
    // An earlier attempt may have saved it, although the answer was lost.
    const saved = unseen.find(one => !savedBefore.has(one) && isDeepEqual(asNew(one), added));
    if (saved) savedBefore.add(saved);
    // What the user has changed is kept, even if somebody has removed it.
    return saved || isChanged ? [saved ?? added] : [];
  });
  const kept = current.flatMap(entry => {
    const own = merged.find(one => isSame(one, entry));
    return own ?? (addedByOthers.includes(entry) ? entry : []);
  });
  const places = own.map(entry => opened.findIndex(one => isSame(one, entry)));
  const known = places.filter(place => place >= 0);
  const hasMoved = known.some((place, index) => place < (known[index - 1] ?? 0));
  return hasMoved ? fillIn(merged, kept) : fillIn(kept, merged);
}

/** Adds the entries that only the other list has, each before the one that follows it there. */
function fillIn<T>(list: readonly T[], other: readonly T[]): readonly T[] {
  const filled = [...list];
  let place = filled.length;
  for (const entry of other.toReversed()) {
    const index = filled.indexOf(entry);
    if (index < 0) filled.splice(place, 0, entry);
    else place = index;
  }
  return filled;
}
