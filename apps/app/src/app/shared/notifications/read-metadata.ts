import type { Notification } from '#generated/notification';

/**
 * Parses a notification's metadata. An empty text counts as `{}`. Returns undefined for anything
 * but an object.
 */
export function readMetadata<T extends object>({ metadata }: Notification): Partial<T> | undefined {
  try {
    const value: unknown = JSON.parse(metadata || '{}');
    return typeof value === 'object' && value ? value : undefined;
  } catch {
    return undefined;
  }
}
