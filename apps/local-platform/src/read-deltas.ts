/**
 * Returns the changed fields of a change set with their new values. Fields that aren't deltas, such
 * as a hash, are left out.
 */
export function readDeltas(changeSet: object): Record<string, unknown> {
  const changes = Object.entries(changeSet).flatMap(([field, delta]) => {
    const { $typeName, ...value } = (delta ?? {}) as { $typeName?: string; newValue: unknown };
    return $typeName?.startsWith('delta.') ? [[field, Object.values(value)[0]] as const] : [];
  });
  return Object.fromEntries(changes);
}
