import { PersonFields } from '../person-fields.ts';
import type { PersonChanges } from '../person-mapper.ts';

/** Returns the changed fields of a person, or undefined if there are none. */
export function findChanges(before: PersonFields, after: PersonFields): PersonChanges | undefined {
  const { parentGroups, ...changed } = Object.fromEntries(
    PersonFields.entries(after).filter(([key, value]) => !isSame(before[key], value)),
  ) as Partial<PersonFields>;
  if (!parentGroups && !Object.keys(changed).length) return undefined;
  return {
    ...changed,
    newParentGroups: after.parentGroups.filter(one => !before.parentGroups.includes(one)),
    removeParentGroups: before.parentGroups.filter(one => !after.parentGroups.includes(one)),
  };
}

/**
 * Removes the blanks around changed texts. An ID number that was pasted with one would not be found
 * by a scanner.
 */
export function trimTyped(before: PersonFields, after: PersonFields): PersonFields {
  const trimmed = PersonFields.entries(after).flatMap(([key, value]) =>
    typeof value === 'string' && key !== 'password' && value !== before[key]
      ? [[key, value.trim()]]
      : [],
  );
  return { ...after, ...(Object.fromEntries(trimmed) as Partial<PersonFields>) };
}

const isSame = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);
