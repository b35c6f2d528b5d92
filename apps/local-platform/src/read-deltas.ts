/**
 * The fields that a change set changes, with their new values. A field of the set that is no delta, as a
 * hash, is left out.
 */
export function readDeltas(changeSet: object): Record<string, unknown> {
  const changes = Object.entries(changeSet).flatMap(([field, delta]) => {
    const { $typeName, ...value } = (delta ?? {}) as { $typeName?: string; newValue: unknown };
    return $typeName?.startsWith('delta.') ? [[field, Object.values(value)[0]] as const] : [];
  });
  return Object.fromEntries(changes);
}
