import type { ValueOf } from './value-of.ts';

export function isEnumValue<T extends object>(enumeration: T, value: unknown): value is ValueOf<T> {
  return Object.values(enumeration).includes(value);
}

/**
 * Returns the received value if it belongs to the enumeration, else the fallback. Throws if there
 * is no fallback.
 */
export function toEnumValue<T extends object>(
  enumeration: T,
  value: unknown,
  fallback?: ValueOf<T>,
): ValueOf<T> {
  if (isEnumValue(enumeration, value)) return value;
  if (fallback !== undefined) return fallback;
  throw new Error(`Not one of ${Object.values(enumeration).join(', ')}: ${String(value)}`);
}
