/**
 * Gives the entries of a new draft the IDs that the saved ones have at the same position. Otherwise
 * saving them again would replace them, and people's answers would be lost.
 */
export const withSavedIds = <Key extends string, Entry extends Readonly<Record<Key, number>>>(
  idKey: Key,
  drafted: readonly Entry[],
  saved: readonly Entry[],
): readonly Entry[] =>
  drafted.map((entry, index) => ({ ...entry, [idKey]: saved[index]?.[idKey] ?? 0 }));
