import { isDeepEqual } from './is-deep-equal.ts';

/**
 * Like `mergeLists`, for a list that limits something to its entries, such as roles. An empty one
 * stands for everybody. Whoever was excluded by either of the two stays excluded, so if that leaves
 * nobody, the list is `own`.
 */
export const mergeAudience = <T>(
  current: readonly T[],
  opened: readonly T[],
  own: readonly T[],
): readonly T[] => findRemaining(current, opened, own) ?? own;

/** Returns undefined if nobody remains, which no list can express. */
export function findRemaining<T>(
  current: readonly T[],
  opened: readonly T[],
  own: readonly T[],
): readonly T[] | undefined {
  if (isDeepEqual(current, opened)) return own;
  const isIn = (list: readonly T[], entry?: T) => !list.length || list.includes(entry as T);
  const remains = (entry?: T) =>
    isIn(own, entry) === isIn(opened, entry) ? isIn(current, entry) : isIn(own, entry);
  const named = [...new Set([...current, ...own, ...opened])];
  const remaining = named.filter(remains);
  // All others remain too, so that the list can be left out.
  if (remains() && remaining.length === named.length) return [];
  return remaining.length ? remaining : undefined;
}
