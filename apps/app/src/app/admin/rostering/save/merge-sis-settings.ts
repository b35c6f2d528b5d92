import { changedFields } from '#domain/equal/changed-fields.ts';
import { mergeChanges } from '#domain/equal/merge-changes.ts';
import type { SisSettings } from '#domain/sis/sis-settings.ts';
import { SIS_FIELD_NAMES } from '../sis-fields.ts';

/** These depend on each other: the credentials of one kind of SIS mean nothing to another. */
const CONNECTION_FIELDS = ['sisType', ...SIS_FIELD_NAMES] as const;

/**
 * Merges the user's changes into the current settings. If the kind of SIS was changed meanwhile, by the
 * user or by a colleague, the whole connection is taken from one of them.
 */
export function mergeSisSettings(
  current: SisSettings,
  opened: SisSettings,
  draft: SisSettings,
): SisSettings {
  const changes = changedFields(opened, draft);
  const merged = mergeChanges(current, opened, draft);
  if (current.sisType === draft.sisType) return merged;
  const source = CONNECTION_FIELDS.some(name => name in changes) ? draft : current;
  return { ...merged, ...Object.fromEntries(CONNECTION_FIELDS.map(name => [name, source[name]])) };
}
