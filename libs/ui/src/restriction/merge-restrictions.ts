import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { findRemaining } from '#domain/equal/merge-audience.ts';
import { type RestrictionKind, type RestrictionValue, kindsOf } from './restriction-kinds.ts';

type Condition = readonly [RestrictionKind['key'], unknown];

const listIdOf = ({ membershipListId, membershipList }: RestrictionValue = {}) =>
  membershipList?.listId ?? membershipListId;

/** Each role, grade, list and so on that lets people pass, as a text. Without any, everybody does. */
const conditionsOf = (restriction: RestrictionValue = {}): string[] =>
  kindsOf(restriction).flatMap(({ key }) => {
    const values = key === 'membershipList' ? listIdOf(restriction) : restriction[key];
    return [values].flat().map(value => JSON.stringify([key, value] satisfies Condition));
  });

/**
 * Merges a restriction that two people have changed, so that nobody passes whom one of them has
 * excluded. If that leaves nobody, the conditions of both are kept. The form refuses them when they
 * are of several kinds, and the user decides.
 */
export function mergeRestrictions(
  current: RestrictionValue | undefined,
  opened: RestrictionValue | undefined,
  own: RestrictionValue | undefined,
): RestrictionValue | undefined {
  if (isDeepEqual(current, opened)) return own;
  const all = [current, opened, own].map(conditionsOf);
  const remaining = findRemaining(all[0]!, all[1]!, all[2]!);
  if (!remaining) return { ...current, ...own };
  const merged: Record<string, unknown> = current?.id ? { id: current.id } : {};
  for (const [key, value] of remaining.map(one => JSON.parse(one) as Condition)) {
    if (key === 'membershipList') {
      const { membershipList } = [own, current].find(one => listIdOf(one) === value) ?? {};
      Object.assign(merged, { membershipListId: value, membershipList });
    } else if (key === 'restrictedCheckinReasonId') merged[key] = value;
    else merged[key] = [...((merged[key] as unknown[] | undefined) ?? []), value];
  }
  return merged;
}
