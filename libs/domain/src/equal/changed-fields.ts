import { isDeepEqual } from './is-deep-equal.ts';

/** The fields of `next` that differ from `base`. */
export function changedFields<T extends object>(base: T, next: T): Partial<T> {
  const changes = Object.entries(next).filter(
    ([key, value]) => !isDeepEqual(value, base[key as keyof T]),
  );
  return Object.fromEntries(changes) as Partial<T>;
}

/** The fields of `next` that differ from one of the versions that may be stored. */
export const changedSince = <T extends object>(versions: readonly T[], next: T): Partial<T> =>
  Object.assign({}, ...versions.map(version => changedFields(version, next))) as Partial<T>;
